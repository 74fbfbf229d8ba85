import { afterEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MapControl } from './MapControl'

afterEach(() => vi.restoreAllMocks())

test('the panel of a map is added at each entry, after the old one has been removed', () => {
  const panels: Record<string, string> = { m2: 'TowerTrack', m3: 'CaveTrack' }
  vi.spyOn(DataManager, 'getData').mockImplementation(((_: string, map: string) => ({
    trackPanel: panels[map],
  })) as never)
  /** The added (+) and removed (-) panels, each with `curPath` at that moment. */
  const seen: string[] = []
  const note = (sign: string) => (panel: string) =>
    void seen.push(`${sign}${panel} ${MapControl.instance.curPath}`)
  const bus = EventUtils.instance
  const ends = [bus.on(EventType.ADD_TRACK, note('+')), bus.on(EventType.REMOVE_TRACK, note('-'))]
  MapControl.instance.init()
  MapControl.instance.init()

  let last = ''
  for (const map of ['m1', 'm2', 'm2', 'm3', 'm1']) {
    bus.emit(EventType.MAP_WILL_CHANGE, map, last)
    bus.emit(EventType.MAP_ENTER, map, map)
    last = map
  }
  const [added, removed] = ['+TowerTrack TowerTrack', '-TowerTrack ']
  expect(seen).toEqual([added, removed, added, removed, '+CaveTrack CaveTrack', '-CaveTrack '])
  for (const end of ends) end()
})

import { afterEach, expect, test, vi } from 'vitest'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MapControl } from './MapControl'

afterEach(() => vi.restoreAllMocks())

test('the panel of a map comes anew with each entry, and goes before the next one comes', () => {
  const panels: Record<string, string> = { m2: 'TowerTrack', m3: 'CaveTrack' }
  vi.spyOn(DataManager, 'getData').mockImplementation(((_: string, map: string) => ({
    trackPanel: panels[map],
  })) as never)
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
  const [came, left] = ['+TowerTrack TowerTrack', '-TowerTrack ']
  expect(seen).toEqual([came, left, came, left, '+CaveTrack CaveTrack', '-CaveTrack '])
  for (const end of ends) end()
})

import { afterEach, expect, test, vi } from 'vitest'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { player } from '../../core/tables.fixture'
import { activeManager } from '../../needs/activeManager'
import UIManager from '../../ui/panels/UIManager'
import { callTo, hasSeenCall } from './calls'

afterEach(() => void vi.restoreAllMocks())

test('whoever has seen the card of an event is called again when it is held the next time, not as the game loads anew', () => {
  player({})
  let now = 1000
  vi.spyOn(ServerTimeUtils, 'svrCurTime', 'get').mockImplementation(() => now)
  vi.spyOn(activeManager, 'getActiveLeftTime').mockReturnValue(500)
  const offers: string[] = []
  const offerPanel = (_panel: string, { openPars }: { openPars: string }) => void offers.push(openPars)
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel } as never)
  const called = () => {
    offers.length = 0
    for (const event of ['siege', 'tree']) callTo(event, () => true)
    return offers
  }
  // nobody has seen it yet
  expect([...called(), ...called()]).toEqual(['siege', 'tree', 'siege', 'tree'])
  hasSeenCall('siege')
  expect(called()).toEqual(['tree'])
  hasSeenCall('tree')
  expect(called()).toEqual([])
  now += 500
  expect(called()).toEqual(['siege', 'tree'])
})

import { afterEach, expect, test, vi } from 'vitest'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { player } from '../../core/tables.fixture'
import { activeManager } from '../../needs/activeManager'
import UIManager from '../../ui/panels/UIManager'
import { inviteTo, storeInvitation } from './calls'

afterEach(() => void vi.restoreAllMocks())

test('a player who has seen the invitation to an event is only invited again when it is held the next time', () => {
  player({})
  let now = 1000
  vi.spyOn(ServerTimeUtils, 'svrCurTime', 'get').mockImplementation(() => now)
  vi.spyOn(activeManager, 'getActiveLeftTime').mockReturnValue(500)
  const offers: string[] = []
  const offerPanel = (_panel: string, { openPars }: { openPars: string }) => void offers.push(openPars)
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel } as never)
  const called = () => {
    offers.length = 0
    for (const event of ['siege', 'tree']) inviteTo(event, () => true)
    return offers
  }
  // the player hasn't seen an invitation yet
  expect([...called(), ...called()]).toEqual(['siege', 'tree', 'siege', 'tree'])
  storeInvitation('siege')
  expect(called()).toEqual(['tree'])
  storeInvitation('tree')
  expect(called()).toEqual([])
  now += 500
  expect(called()).toEqual(['siege', 'tree'])
})

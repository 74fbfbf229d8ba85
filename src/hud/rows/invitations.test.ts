import { afterEach, expect, test, vi } from 'vitest'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { setPlayer } from '../../core/tables.fixture'
import { activeManager } from '../../needs/activeManager'
import UIManager from '../../ui/panels/UIManager'
import { inviteTo, storeInvitation } from './invitations'

afterEach(() => void vi.restoreAllMocks())

test('a player who has seen the invitation to an event is only invited again when it is held the next time', () => {
  setPlayer({})
  let now = 1000
  vi.spyOn(ServerTimeUtils, 'svrCurTime', 'get').mockImplementation(() => now)
  vi.spyOn(activeManager, 'getActiveLeftTime').mockReturnValue(500)
  const offerPanel = vi.fn<(panel: string, invitation: { openPars: string }) => void>()
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel } as never)
  /** Invites the player to two events. Returns those whose card is really offered to him. */
  const invite = () => {
    offerPanel.mockClear()
    for (const event of ['siege', 'tree']) inviteTo(event, () => true)
    return offerPanel.mock.calls.map(([, { openPars: event }]) => event)
  }
  expect(invite()).toEqual(['siege', 'tree'])
  // the player hasn't seen the cards yet
  expect(invite()).toEqual(['siege', 'tree'])
  storeInvitation('siege')
  expect(invite()).toEqual(['tree'])
  storeInvitation('tree')
  expect(invite()).toEqual([])
  // both events have ended
  now += 500
  expect(invite()).toEqual(['siege', 'tree'])
})

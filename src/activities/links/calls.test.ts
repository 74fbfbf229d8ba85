import { expect, test, vi } from 'vitest'
import { ATT } from '../../config/ATT'
import { CmdUtils } from '../../core/CmdUtils'
import { useFeatures } from '../../core/features.fixture'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { familyManager } from '../../needs/familyManager'
import UIManager from '../../ui/panels/UIManager'
import { useWorld } from '../../world/map/world.fixture'
import links from './feature'

useFeatures(links)
useWorld()

test('guild members are invited to the boss once an hour, and only if the guild has reached its level', () => {
  GameAPI.setPlayerValue(ATT.net_guild_id, 'g')
  vi.spyOn(ServerTimeUtils, 'getOpenServerHourInt').mockReturnValue(3)
  const offerPanel = vi.fn()
  vi.spyOn(UIManager, 'instance', 'get').mockReturnValue({ offerPanel } as never)
  const level = vi.spyOn(familyManager, 'level')
  const invitations = [1, 2, 2].map(lv => {
    level.mockReturnValue(lv)
    CmdUtils.doCmd(['huodong', 'familybossmap'])
    return offerPanel.mock.calls.length
  })
  expect(invitations).toEqual([0, 1, 1])
})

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
  const invite = () => CmdUtils.doCmd(['huodong', 'familybossmap'])
  // the map of the boss opens at level 2
  const guildLevel = vi.spyOn(familyManager, 'level').mockReturnValue(1)
  invite()
  expect(offerPanel).not.toHaveBeenCalled()
  guildLevel.mockReturnValue(2)
  invite()
  expect(offerPanel).toHaveBeenCalledOnce()
  // a second call in the same hour
  invite()
  expect(offerPanel).toHaveBeenCalledOnce()
})

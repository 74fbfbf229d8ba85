import { beforeEach, expect, test } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { useWorld } from '../../world/map/world.fixture'
import { VipManager } from './VipManager'

useWorld()
beforeEach(() =>
  DataManager.setTable('VipCfg', [
    ['0', { type: 0, lv: 0, name: 'all', Recycle: 1 }],
    ['1', { type: 1, lv: 1, name: 'VIP1', donations: 1 }],
    ['2', { type: 1, lv: 2, name: 'VIP2', donations: 3, Storage: 1 }],
    ['2_1', { type: 2, lv: 1, name: 'ring', hunHuanMapDesc: 'here' }],
    ['2_2', { type: 2, lv: 2, name: 'ring', hunHuanMapDesc: 'there' }],
    ['3_1', { type: 3, lv: 1, name: 'gold', donations: 2, Storage: 1 }],
  ]),
)

const answers = (): unknown[] =>
  (['Recycle', 'Storage', 'donations', 'hunHuanMapDesc', 'decomposeAdd'] as const).map(
    VipManager.checkPermission,
  )

test('a right has its best value over all that the player is a member of, at the moment of the question', () => {
  expect(answers()).toEqual([1, false, false, false, false])
  GameAPI.setPlayerValue(ATT.net_vip, 1)
  GameAPI.setPlayerValue(ATT.attr_huangjin_vip, '1')
  expect(answers()).toEqual([1, 1, 2, false, false])
  GameAPI.setPlayerValue(ATT.net_vip, 2)
  GameAPI.setPlayerValue(ATT.attr_hunhuan_lv, 2)
  expect(answers()).toEqual([1, 1, 3, 'there', false])
})

test('levels are found by their track, and told by the first that has a right', () => {
  expect(
    ['Storage', 'decomposeAdd'].map(right => VipManager.getPermissionWithMinLv(right as 'Storage')),
  ).toEqual(['VIP2', ''])
  expect([VipManager.getVipMaxLv(), VipManager.getVipMaxLv(1), VipManager.getVipMaxLv(4)]).toEqual([2, 2, 0])
  expect([VipManager.getVipData('2', 2)?.hunHuanMapDesc, VipManager.getVipData(3, 2)]).toEqual([
    'there',
    null,
  ])
})

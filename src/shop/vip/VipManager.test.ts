import { beforeEach, expect, test } from 'vitest'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { useWorld } from '../../world/map/world.fixture'
import { MembershipType } from './rights'
import { VipManager } from './VipManager'

const { VIP, SOUL_RING, DIAMOND } = MembershipType

useWorld()
// the types are those of `MembershipType`: 0 for everybody, 1 VIP levels, 2 soul rings, 3 the gold sponsorship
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

/** The player's values of five rights. */
const rights = (): unknown[] =>
  (['Recycle', 'Storage', 'donations', 'hunHuanMapDesc', 'decomposeAdd'] as const).map(
    VipManager.checkPermission,
  )

test('a right has the best value among all current memberships of the player', () => {
  expect(rights()).toEqual([1, false, false, false, false])
  // VIP1 allows one donation, and the gold sponsorship two
  GameAPI.setPlayerValue(ATT.net_vip, 1)
  GameAPI.setPlayerValue(ATT.attr_huangjin_vip, '1')
  expect(rights()).toEqual([1, 1, 2, false, false])
  GameAPI.setPlayerValue(ATT.net_vip, 2)
  GameAPI.setPlayerValue(ATT.attr_hunhuan_lv, 2)
  expect(rights()).toEqual([1, 1, 3, 'there', false])
})

test('levels are found by their track, and a right by the first level that has it', () => {
  expect(VipManager.getPermissionWithMinLv('Storage')).toBe('VIP2')
  expect(VipManager.getPermissionWithMinLv('decomposeAdd')).toBe('')
  expect(VipManager.getVipMaxLv()).toBe(2)
  expect(VipManager.getVipMaxLv(VIP)).toBe(2)
  expect(VipManager.getVipMaxLv(DIAMOND)).toBe(0)
  expect(VipManager.getVipData('2', SOUL_RING)?.hunHuanMapDesc).toBe('there')
  expect(VipManager.getVipData(3, SOUL_RING)).toBeNull()
})

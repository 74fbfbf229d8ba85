import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Body, Message } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { FIRE_MAP_ID } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { message } from '../figures/messages.fixture'
import { CritterNetDataManager } from './CritterNetDataManager'
import { SelfData } from './SelfData'

let self: SelfData
const valueOfSelf = (att: ATT) => self.getNetValue(att)

beforeEach(() => {
  GameAPI.selfData = self = new SelfData()
  // clothes with a model for women and one for men
  DataManager.setTable('EquipCfg', [['100', { resId: [[2511, 2411]] }]] as never)
  DataManager.setTable('GuangHuanCfg', [['2', { level: 2, res: 77 }]] as never)
  DataManager.setTable('ZujiCfg', [['3', { level: 3, res: 88 }]] as never)
})
afterEach(() => {
  GameAPI.selfData = null
  vi.restoreAllMocks()
})

test('the player’s speed arrives as a percentage and is stored as a factor', () => {
  CritterNetDataManager.initPlayerAttrData(
    message('PlayerAttribute', { moveSpeed: 125, curHp: 9, xiHpRate: 3 }),
  )
  expect(valueOfSelf(ATT.net_speed)).toBe(1.25)
  expect(valueOfSelf(ATT.net_hp)).toBe(9)
  expect(valueOfSelf(ATT.xiHpJiLv)).toBe(3)
})

test('the login sets the player’s property, state and looks', () => {
  vi.spyOn(ServerTimeUtils, 'getSvrTime').mockReturnValue(10_000)
  DataManager.setTable('WingSkinCfg', [['7', { res: 271 }]] as never)
  self.realName = '我'
  self.wingHuanHuaType = 2
  self.wingHuanHuaid = 7
  const main = { money: '', gold: '12', death: 1, sex: 1, hongBaoHuiShouTime: 5000, zuJiHuanHuaRank: 3 }
  CritterNetDataManager.initMainData(message('LoginInitResponse', { ...main, clothItemId: '100' }))
  expect(
    [ATT.attr_money, ATT.attr_gold, ATT.net_dead, ATT.attr_hongbao_double_time].map(valueOfSelf),
    // the bonus ends 5 s after the server's time, which is 10 s
  ).toEqual([0, 12, true, 15])
  expect(
    [ATT.net_name, ATT.net_cloth_res, ATT.net_wing_res, ATT.net_fabao_res, ATT.net_foot].map(valueOfSelf),
  ).toEqual(['我', 2411, 271, 0, 88])
})

/** A title; the status is 1 if it is worn, and the place one of two slots. */
const title = (id: string, status: number, place: number) => ({ id, status, place })

/** The bodies and the hair that are visible without clothes and hat. */
const [WOMAN, HAIR_OF_WOMEN, HAIR_OF_MEN] = [2500, 2300, 2200]

test.each<[who: string, player: Body<Message<'EyePlayer'>>, looks: Partial<Record<ATT, unknown>>]>([
  [
    'a woman without anything',
    {},
    {
      [ATT.net_title]: '',
      [ATT.net_hat]: HAIR_OF_WOMEN,
      [ATT.net_cloth_res]: WOMAN,
      [ATT.net_weapon_res]: 0,
      [ATT.net_guanghuan_res]: undefined,
      [ATT.net_dead]: false,
    },
  ],
  ['a man without a hat', { sex: 1 }, { [ATT.net_hat]: HAIR_OF_MEN }],
  ['a man in clothes', { sex: 1, clothItemId: '100' }, { [ATT.net_cloth_res]: 2411 }],
  ['a player in clothes that don’t exist', { clothItemId: '101' }, { [ATT.net_cloth_res]: 0 }],
  ['a player with a halo', { guangHuanHuanHuaRank: 2 }, { [ATT.net_guanghuan_res]: 77 }],
  [
    'a player who wears one of his titles, in the second slot',
    { titleList: [title('a', 1, 1), title('b', 0, 0)] },
    { [ATT.net_title]: ',a' },
  ],
  [
    'a player who wears two titles',
    { titleList: [title('a', 1, 1), title('b', 1, 0)] },
    { [ATT.net_title]: 'b,a' },
  ],
  ['a player who wears no title', { titleList: [title('a', 0, 1)] }, { [ATT.net_title]: ',' }],
])('the looks of %s', (_, player, looks) => {
  const data = CritterNetDataManager.createByEyeUser(message('EyePlayer', player))
  for (const [att, value] of Object.entries(looks))
    expect([att, data.getValue(Number(att))]).toEqual([att, value])
  expect(data.getValue(ATT.net_not_selected)).toBeUndefined()
})

test('players at the campfire can’t be selected', () => {
  self.curMapId = FIRE_MAP_ID
  expect(CritterNetDataManager.createByEyeUser(message('EyePlayer')).getBoolen(ATT.net_not_selected)).toBe(
    true,
  )
})

import { beforeEach, expect, test, vi } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { useWorld } from '../../world/map/world.fixture'
import type { VipRow } from '../../world/tables'
import { claimGift, giftsOn, isDue, nextGift, unlockGifts } from './gifts'
import { linesOf } from './lines'
import { MembershipType } from './rights'
import { VipManager } from './VipManager'

useWorld()

/** The columns of a level that also sells a present. */
const present = { buyItems: [[ITEM.insightPill, 1]] as const, needGold: 50 }
beforeEach(() => {
  const level = (lv: number, columns: Partial<VipRow> = {}): [string, VipRow] => [
    String(lv),
    { id: String(lv), type: 1, lv, name: `VIP${lv}`, ...columns },
  ]
  DataManager.setTable('VipCfg', [
    level(1, { Storage: 1, hp: 5 }),
    level(2, { Storage: 1, hp: 5, donations: 1 }),
    level(3, { Storage: 1, hp: 9, donations: 1 }),
    level(4, present),
    level(5, present),
  ])
  DataManager.setTable('VipDescCfg', [
    ['Storage', { key: 'Storage', value: '随身仓库', index: 0 }],
    ['donations', { key: 'donations', value: '捐献+p{0}次', index: 1 }],
    ['hp', { key: 'hp', value: '生命+p{0}', index: 2, showNew: 1 }],
  ])
})
/** Sets the player's VIP level, the states of the gifts (see `Gift`), and his charms. */
const setMember = (level: number, gifts: number[], gold = 0) => {
  GameAPI.setPlayerValue(ATT.net_vip, level)
  Object.assign(GameAPI.me, { vipStatus: gifts, gold })
}

test.each([
  ['the first gift that can be claimed', 2, [3, 1, 0], 1],
  ['the next level, if no gift can be claimed', 2, [3, 3, 0], 2],
  ['nothing before the server has sent the gifts', 2, [], -1],
])('the window begins with %s', (_what, level, gifts, index) => {
  setMember(level, gifts)
  expect(nextGift(MembershipType.VIP)).toBe(index)
})

test('a player who passes several levels at once can claim the gift of each', () => {
  setMember(4, [3, 0, 0, 0, 0])
  unlockGifts(MembershipType.VIP, 4)
  expect(giftsOn(MembershipType.VIP)).toEqual([3, 1, 1, 1, 0])
})

test('a red dot shows for the next present, once its gift is claimed and the player can pay for it', () => {
  const due = () => [4, 5].map(level => isDue(VipManager.getVipData(level, 1) as VipRow))
  setMember(5, [3, 3, 3, 1, 2], 50)
  expect(due()).toEqual([true, false])
  setMember(5, [3, 3, 3, 2, 2], 49)
  expect(due()).toEqual([false, false])
  setMember(5, [3, 3, 3, 2, 2], 50)
  expect(due()).toEqual([true, false])
  setMember(5, [3, 3, 3, 3, 2], 50)
  expect(due()).toEqual([false, true])
})

test('a gift counts as claimed only after the server has confirmed it', () => {
  setMember(5, [1, 0, 0, 1, 0])
  let result = 7
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body, done) => {
    expect(id).toBe(ProtoId.C_782)
    const { lv } = body as Message<'ClaimMemberGift'>
    ;(done as (reply: unknown, result: number) => void)({ lv }, result)
  })
  const claim = (level: number) => claimGift(MembershipType.VIP, level, () => {})
  claim(1)
  expect(giftsOn(MembershipType.VIP)).toEqual([1, 0, 0, 1, 0])
  result = 0
  for (const level of [1, 4, 4]) claim(level)
  expect(giftsOn(MembershipType.VIP)).toEqual([3, 0, 0, 3, 0])
})

test('the lines of a level mark what is new, and show the player’s current value', () => {
  setMember(1, [])
  const linesAt = (level: number) => {
    const [row, before] = [level, level - 1].map(lv => VipManager.getVipData(lv, 1))
    return linesOf(row as VipRow, before).map(({ text, isNew, now }) => [text, isNew, now])
  }
  expect(linesAt(1)).toEqual([
    ['随身仓库', true, '已拥有'],
    ['生命+5', true, '+5'],
  ])
  expect(linesAt(2)).toEqual([
    ['随身仓库', false, '已拥有'],
    ['捐献+1次', true, ''],
    ['生命+5', false, '+5'],
  ])
  expect(linesAt(3).at(-1)).toEqual(['生命+9', true, '+5'])
})

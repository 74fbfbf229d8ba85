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
import { Gift, MembershipType } from './rights'
import { VipManager } from './VipManager'

useWorld()

/** The price of presents, and the columns of a level that sells one after its gift. */
const PRICE = 50
const present = { buyItems: [[ITEM.insightPill, 1]] as const, needGold: PRICE }
const { NOT_REACHED, WAITS, CLAIMED, DONE } = Gift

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
/** Sets the player's VIP level, the state of the gift of each level, and his charms. */
const setMember = (level: number, gifts: Gift[], gold = 0) => {
  GameAPI.setPlayerValue(ATT.net_vip, level)
  Object.assign(GameAPI.me, { vipStatus: gifts, gold })
}

test.each([
  ['the first gift that can be claimed', [DONE, WAITS, NOT_REACHED], 1],
  ['the next level, if no gift can be claimed', [DONE, DONE, NOT_REACHED], 2],
  ['nothing before the server has sent the gifts', [], -1],
])('the window begins with %s', (_what, gifts, index) => {
  setMember(2, gifts)
  expect(nextGift(MembershipType.VIP)).toBe(index)
})

test('a player who passes several levels at once can claim the gift of each', () => {
  setMember(4, [DONE, NOT_REACHED, NOT_REACHED, NOT_REACHED, NOT_REACHED])
  unlockGifts(MembershipType.VIP, 4)
  expect(giftsOn(MembershipType.VIP)).toEqual([DONE, WAITS, WAITS, WAITS, NOT_REACHED])
})

test('a red dot shows for the next present, once its gift is claimed and the player can pay for it', () => {
  /** Whether levels 4 and 5, which sell presents, have a red dot when their gifts are in these states. */
  const dueWith = (fourth: Gift, fifth: Gift, gold: number) => {
    setMember(5, [DONE, DONE, DONE, fourth, fifth], gold)
    return [4, 5].map(level => isDue(VipManager.getVipData(level, MembershipType.VIP) as VipRow))
  }
  expect(dueWith(WAITS, CLAIMED, PRICE)).toEqual([true, false])
  expect(dueWith(CLAIMED, CLAIMED, PRICE - 1)).toEqual([false, false])
  expect(dueWith(CLAIMED, CLAIMED, PRICE)).toEqual([true, false])
  expect(dueWith(DONE, CLAIMED, PRICE)).toEqual([false, true])
})

test('a gift counts as claimed only after the server has confirmed it', () => {
  setMember(5, [WAITS, NOT_REACHED, NOT_REACHED, WAITS, NOT_REACHED])
  const [refused, accepted] = [7, 0]
  let result = refused
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation((id, body, done) => {
    expect(id).toBe(ProtoId.C_782)
    const { lv } = body as Message<'ClaimMemberGift'>
    ;(done as (reply: unknown, result: number) => void)({ lv }, result)
  })
  const claim = (level: number) => claimGift(MembershipType.VIP, level, () => {})
  claim(1)
  expect(giftsOn(MembershipType.VIP)).toEqual([WAITS, NOT_REACHED, NOT_REACHED, WAITS, NOT_REACHED])
  result = accepted
  claim(1)
  expect(giftsOn(MembershipType.VIP)).toEqual([DONE, NOT_REACHED, NOT_REACHED, WAITS, NOT_REACHED])
  // the first claim at level 4 is for the gift, the second one buys the present
  claim(4)
  expect(giftsOn(MembershipType.VIP)).toEqual([DONE, NOT_REACHED, NOT_REACHED, CLAIMED, NOT_REACHED])
  claim(4)
  expect(giftsOn(MembershipType.VIP)).toEqual([DONE, NOT_REACHED, NOT_REACHED, DONE, NOT_REACHED])
})

test('the lines of a level mark what is new, and show the player’s current value', () => {
  setMember(1, [])
  /** The lines of a level: the text, whether it is marked as new, and the player's present value. */
  const linesAt = (level: number) => {
    const row = VipManager.getVipData(level, MembershipType.VIP) as VipRow
    const rowBefore = VipManager.getVipData(level - 1, MembershipType.VIP)
    return linesOf(row, rowBefore).map(({ text, isNew, now }) => [text, isNew, now])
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

import { expect, test } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { findRow, table } from '../../../content/tables'
import { decodeReply } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { Gift, Luck, MembershipType } from '../../../src/shop/vip/rights'
import { countOf } from '../../base/goods/bag'
import { setLevel } from '../../base/growth/character'
import { codeOf } from '../../base/Refusal'
import { bonusOf, membershipLevel } from '../../base/rights'
import { startServer } from '../../client.fixture'
import { credit } from '../../payment/totals'
import { setProgress } from '../../tasks/records'
import { sponsor } from './sponsors'

async function startAtLevel(level: number) {
  const { server, play } = await startServer({ story: true })
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  setLevel(player, level)
  server.game.welcome(player)
  const completeTasks = (ids: readonly string[] = []) => {
    for (const id of ids) setProgress(player, id, Number.MAX_SAFE_INTEGER)
  }
  const claimGift = async (lv: number) =>
    (await ann.result(ProtoId.C_782, { lv, track: MembershipType.VIP })).result
  /** The states of the gifts for the first six levels. */
  const states = async () =>
    (await ann.ask(ProtoId.C_781, { track: MembershipType.VIP })).vipStatus.slice(0, 6)
  return {
    ann,
    player,
    completeTasks,
    claimGift,
    states,
    vip: () => membershipLevel(player, MembershipType.VIP),
  }
}
const { NOT_REACHED, WAITS, CLAIMED, DONE } = Gift
const tasksOf = (level: number) => findRow('VipCfg', level)?.taskIds

// each level has three tasks: the first one is to reach a character level
test('completing the tasks of a VIP level reaches it, and its gift is claimed once', async () => {
  const { player, completeTasks, claimGift, states, vip } = await startAtLevel(12)
  expect(player.role.tasks).not.toHaveProperty(tasksOf(1)?.[0] ?? '')
  // memberships open at this level, at which the first task is completed already
  setLevel(player, 15)
  expect(Object.keys(player.role.tasks ?? {})).toEqual(expect.arrayContaining(tasksOf(1)?.slice(1) ?? []))
  completeTasks(tasksOf(1)?.slice(0, 2))
  expect(vip()).toBe(0)
  expect(await claimGift(1)).toBe(codeOf('e_vip'))
  completeTasks(tasksOf(1))
  expect(vip()).toBe(1)
  expect(await states()).toEqual([WAITS, ...Array(5).fill(NOT_REACHED)])
  // the tasks of the next level have started, except those that are completed already
  expect(player.role.tasks).toHaveProperty(tasksOf(2)?.[1] ?? '')
  const pills = countOf(player, ITEM.insightPill)
  expect(await claimGift(1)).toBe(0)
  expect(await claimGift(1)).toBe(codeOf('e_got'))
  expect(countOf(player, ITEM.insightPill)).toBeGreaterThan(pills)
  // no present is sold after the first gift
  expect(await states()).toEqual([DONE, ...Array(5).fill(NOT_REACHED)])
})

test('the king sponsorship skips several VIP levels, but not their gifts; presents are bought in order', async () => {
  const { ann, player, claimGift, states, vip } = await startAtLevel(40)
  sponsor(player, MembershipType.KING)
  // this sponsorship includes the first eight VIP levels
  expect(vip()).toBe(8)
  expect(await states()).toEqual(Array(6).fill(WAITS))
  for (const id of tasksOf(3) ?? []) expect(player.role.tasks).not.toHaveProperty(id)
  expect(await claimGift(4)).toBe(0)
  expect(await claimGift(5)).toBe(0)
  expect(await states()).toEqual([WAITS, WAITS, WAITS, CLAIMED, CLAIMED, WAITS])

  const { needGold = 0 } = findRow('VipCfg', 5) ?? {}
  expect(await claimGift(5)).toBe(codeOf('e_vip_last'))
  expect(await claimGift(4)).toBe(codeOf('e_gold'))
  player.role.gold = needGold * 2 - 1
  player.role.bindGold = 0
  expect(await claimGift(4)).toBe(0)
  expect(await claimGift(5)).toBe(0)
  expect(await claimGift(4)).toBe(codeOf('e_got'))
  expect((player.role.gold ?? 0) < needGold).toBe(true)
  const unknownMembership = 9
  expect((await ann.result(ProtoId.C_782, { lv: 1, track: unknownMembership })).result).toBe(
    codeOf('e_param'),
  )
})

test('a recharge raises the VIP level as far as its amount allows', async () => {
  const { player, vip } = await startAtLevel(20)
  credit(player, (findRow('VipCfg', 3)?.recharge ?? 0) * 100)
  expect(vip()).toBe(3)
  // the third level brings an hour more of offline hunting a day
  expect(bonusOf(player, 'hangUpHours')).toBe(1)
})

test('no two memberships increase the same right, because only the larger increase would count', () => {
  /** The memberships that increase a right. A value of 1 only grants it, which several may do. */
  const tracksOf = (key: string) =>
    new Set(table('VipCfg').flatMap(row => (Number(row[key as 'wage']) > 1 ? [row.type] : [])))
  expect(table('VipDescCfg').flatMap(({ key }) => (tracksOf(key).size > 1 ? [key] : []))).toEqual([])
})

test('all three sponsorships together earn the lucky star once', async () => {
  const { ann, player } = await startAtLevel(50)
  const claim = async () => (await ann.result(ProtoId.C_1084)).result
  sponsor(player, MembershipType.GOLD)
  sponsor(player, MembershipType.KING)
  expect(await claim()).toBe(codeOf('e_notget'))
  sponsor(player, MembershipType.DIAMOND)
  const attributes = (await ann.quiet()).flatMap(({ id, body }) =>
    id === ProtoId.S_603 && body ? (decodeReply(ProtoId.S_603, body)?.list ?? []) : [],
  )
  expect(attributes).toContainEqual({ att: ATT.zanZhuLuckyStatus, text: String(Luck.WAITS) })
  expect(await claim()).toBe(0)
  expect(await claim()).toBe(codeOf('e_got'))
})

test('the steps of the demon slayers are rewarded in order, when all tasks of a step are completed', async () => {
  const { ann, player, completeTasks } = await startAtLevel(57)
  const claim = async (chapter: number, step: number) =>
    (await ann.result(ProtoId.C_492, { chapter, step })).result
  const [first, second] = table('TaskTulong')
  expect(Object.keys(player.role.tasks ?? {})).toEqual(expect.arrayContaining([...(first?.taskIds ?? [])]))
  expect(player.role.tasks).not.toHaveProperty(second?.taskIds[0] ?? '')
  completeTasks(first?.taskIds.slice(1))
  expect(await claim(1, 1)).toBe(codeOf('e_fail'))
  completeTasks(first?.taskIds)
  expect(await claim(1, 2)).toBe(codeOf('e_fail'))
  expect(await claim(9, 9)).toBe(codeOf('e_fail'))
  expect(await claim(1, 1)).toBe(0)
  expect(await claim(1, 1)).toBe(codeOf('e_got'))
  expect(player.role.tasks).toHaveProperty(second?.taskIds[0] ?? '')
})

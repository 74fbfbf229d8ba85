import { expect, test } from 'vitest'
import { ITEM } from '../../../content/items/ids'
import { row, table } from '../../../content/tables'
import { decodeReply } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import { Track } from '../../../src/shop/vip/rights'
import { countOf } from '../../base/goods/bag'
import { setLevel } from '../../base/growth/character'
import { codeOf } from '../../base/Refusal'
import { levelOn, more } from '../../base/rights'
import { startServer } from '../../client.fixture'
import { credit } from '../../payment/totals'
import { setProgress } from '../../tasks/records'
import { sponsor } from './sponsors'

async function start(level: number) {
  const { server, play } = await startServer({ story: true })
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  setLevel(player, level)
  server.game.welcome(player)
  const fulfil = (ids: readonly string[] = []) => {
    for (const id of ids) setProgress(player, id, Number.MAX_SAFE_INTEGER)
  }
  const gift = async (lv: number) => (await ann.result(ProtoId.C_782, { lv, track: Track.VIP })).result
  const states = async () => (await ann.ask(ProtoId.C_781, { track: Track.VIP })).vipStatus.slice(0, 6)
  return { ann, player, fulfil, gift, states, vip: () => levelOn(player, Track.VIP) }
}
const tasksOf = (level: number) => row('VipCfg', level)?.taskIds

test('whoever does the tasks of a level has it, and its gift once', async () => {
  const { player, fulfil, gift, states, vip } = await start(12)
  expect(player.role.tasks).not.toHaveProperty(tasksOf(1)?.[0] ?? '')
  setLevel(player, 15)
  expect(Object.keys(player.role.tasks ?? {})).toEqual(expect.arrayContaining(tasksOf(1)?.slice(1) ?? []))
  fulfil(tasksOf(1)?.slice(0, 2))
  expect([vip(), await gift(1)]).toEqual([0, codeOf('e_vip')])
  fulfil(tasksOf(1))
  expect([vip(), await states()]).toEqual([1, [1, 0, 0, 0, 0, 0]])
  // the next ones are on, and what is done isn't asked again
  expect(player.role.tasks).toHaveProperty(tasksOf(2)?.[1] ?? '')
  const lessons = countOf(player, ITEM.insightPill)
  expect([await gift(1), await gift(1)]).toEqual([0, codeOf('e_got')])
  expect(countOf(player, ITEM.insightPill)).toBeGreaterThan(lessons)
  expect(await states()).toEqual([3, 0, 0, 0, 0, 0])
})

test('the king’s sponsors pass several levels at once, each with its gift; presents are bought in their order', async () => {
  const { ann, player, gift, states, vip } = await start(40)
  sponsor(player, Track.KING)
  expect([vip(), await states()]).toEqual([8, [1, 1, 1, 1, 1, 1]])
  for (const id of tasksOf(3) ?? []) expect(player.role.tasks).not.toHaveProperty(id)
  expect([await gift(4), await gift(5), await states()]).toEqual([0, 0, [1, 1, 1, 2, 2, 1]])

  const { needGold = 0 } = row('VipCfg', 5) ?? {}
  expect([await gift(5), await gift(4)]).toEqual([codeOf('e_vip_last'), codeOf('e_gold')])
  player.role.gold = needGold * 2 - 1
  player.role.bindGold = 0
  expect([await gift(4), await gift(5), await gift(4)]).toEqual([0, 0, codeOf('e_got')])
  expect((player.role.gold ?? 0) < needGold).toBe(true)
  expect((await ann.result(ProtoId.C_782, { lv: 1, track: 9 })).result).toBe(codeOf('e_param'))
})

test('a recharge reaches the levels that it is enough for', async () => {
  const { player, vip } = await start(20)
  credit(player, (row('VipCfg', 3)?.recharge ?? 0) * 100)
  expect(vip()).toBe(3)
  expect(more(player, 'hangUpHours')).toBe(1)
})

test('what the memberships bring adds up: no two have more of the same, of which only the larger would count', () => {
  const tracksOf = (key: string) =>
    new Set(table('VipCfg').flatMap(row => (Number(row[key as 'wage']) > 1 ? [row.type] : [])))
  expect(table('VipDescCfg').flatMap(({ key }) => (tracksOf(key).size > 1 ? [key] : []))).toEqual([])
})

test('all three sponsorships earn the lucky star, once', async () => {
  const { ann, player } = await start(50)
  const claim = async () => (await ann.result(ProtoId.C_1084)).result
  sponsor(player, Track.GOLD)
  sponsor(player, Track.KING)
  expect(await claim()).toBe(codeOf('e_notget'))
  sponsor(player, Track.DIAMOND)
  const told = (await ann.quiet()).flatMap(({ id, body }) =>
    id === ProtoId.S_603 && body ? (decodeReply(ProtoId.S_603, body)?.list ?? []) : [],
  )
  expect(told).toContainEqual({ att: ATT.zanZhuLuckyStatus, text: '1' })
  expect([await claim(), await claim()]).toEqual([0, codeOf('e_got')])
})

test('the slayers’ steps are rewarded one after the other, when all tasks of a step are done', async () => {
  const { ann, player, fulfil } = await start(57)
  const claim = async (chapter: number, step: number) =>
    (await ann.result(ProtoId.C_492, { chapter, step })).result
  const [first, second] = table('TaskTulong')
  expect(Object.keys(player.role.tasks ?? {})).toEqual(expect.arrayContaining([...(first?.taskIds ?? [])]))
  expect(player.role.tasks).not.toHaveProperty(second?.taskIds[0] ?? '')
  fulfil(first?.taskIds.slice(1))
  expect(await claim(1, 1)).toBe(codeOf('e_fail'))
  fulfil(first?.taskIds)
  expect([await claim(1, 2), await claim(9, 9)]).toEqual(Array(2).fill(codeOf('e_fail')))
  expect([await claim(1, 1), await claim(1, 1)]).toEqual([0, codeOf('e_got')])
  expect(player.role.tasks).toHaveProperty(second?.taskIds[0] ?? '')
})

import { expect, test } from 'vitest'
import { EXCHANGE, GUARD } from '../../content/cultivation/constellations'
import { dustyIdOf, gearSets, pieceOf } from '../../content/items/sets'
import { row } from '../../content/tables'
import constellations from '../../content/tracks/constellations'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { countOf, give, itemAt, makeItem, newPiece, putIn } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

const { stars } = gearSets

async function start(level = 140) {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  setLevel(player, level)
  return { ann, player }
}
type Ann = Awaited<ReturnType<typeof start>>['ann']
const raise = async (ann: Ann, branch: number) => (await ann.result(ProtoId.C_891, { branch })).result

test('exchanges items for energy up to the daily limit, and lights the constellations in turn', async () => {
  const { ann, player } = await start()
  const { id } = constellations.material
  expect(await raise(ann, 1)).toBe(REFUSED_WITH_DETAILS)
  expect((await ann.result(ProtoId.C_892)).result).toBe(codeOf('e_item'))
  give(player, id, 999)
  for (let i = 0; i < EXCHANGE.times; i++) expect((await ann.result(ProtoId.C_892)).result).toBe(0)
  expect((await ann.result(ProtoId.C_892)).result).toBe(codeOf('e_star_times'))
  expect(countOf(player, id)).toBe(999 - EXCHANGE.times * EXCHANGE.pieces)
  expect(player.role.starEnergy).toBe(EXCHANGE.times * EXCHANGE.energy)

  const before = player.force.maxHp
  expect(await raise(ann, 1)).toBe(0)
  expect(player.force.maxHp).toBeGreaterThan(before)
  expect(player.role.starEnergy).toBe(
    EXCHANGE.times * EXCHANGE.energy - (row('XingXiuUpLvCfg', '100')?.starValue ?? 0),
  )
  expect(await raise(ann, 2)).toBe(codeOf('e_turn'))
  // there are only seven constellations
  expect(await raise(ann, 8)).toBe(codeOf('e_param'))
  Object.assign(player.role, { stars: { 1: 10 }, starEnergy: 1e6 })
  expect(await raise(ann, 1)).toBe(codeOf('e_max'))
  expect(await raise(ann, 2)).toBe(0)
})

test('a constellation’s piece can be worn only with enough stars', async () => {
  const { ann, player } = await start()
  putIn(player, [newPiece(player, pieceOf(stars, 1, 1))])
  const piece = player.role.items?.at(-1)
  if (!piece) throw new Error('nothing there')
  const wear = { container: 0, slot: piece.currentIndexY, wanted: -1, realId: piece.realId }
  player.role.stars = { 1: 2 }
  expect((await ann.result(ProtoId.C_551, wear)).result).toBe(codeOf('e_star_low'))
  player.role.stars = { 1: 3 }
  expect((await ann.result(ProtoId.C_551, wear)).result).toBe(0)
  expect(itemAt(player, stars.container, 1)?.id).toBe(piece.id)
})

test('a recast result can be accepted once, and only for the piece that was recast', async () => {
  const { ann, player } = await start()
  const worn = makeItem(player, pieceOf(stars, 2, 5), 1, stars.container, 5)
  player.role.items?.push(worn)
  player.role.bindGold = 1000
  give(player, GUARD, 5)
  const addToBag = (slot: number, tier = 1) => {
    putIn(player, [newPiece(player, pieceOf(stars, tier, slot))])
    return player.role.items?.at(-1)?.realId ?? ''
  }
  const cast = (realId: string, isGuarded = 0) => ann.result(ProtoId.C_894, { realId, slot: 5, isGuarded })
  // a piece of another constellation is refused
  expect((await cast(addToBag(8))).result).toBe(codeOf('e_item'))
  const material = addToBag(4)
  const { needGold = 0, items = 0 } = row('XingXiuChongZhuCfg', 5) ?? {}
  const wish = { realId: material, slot: 5, isGuarded: 1 }
  expect((await ann.ask(ProtoId.C_894, wish)).piece).toBe(worn.realId)
  expect(player.role.bindGold).toBe(1000 - needGold)
  expect(countOf(player, GUARD)).toBe(5 - items)
  expect(player.role.items?.some(({ realId }) => realId === material)).toBe(false)
  const { id, magics } = player.role.cast ?? {}
  // guarded by stones, it doesn't lose tiers
  expect(row('EquipCfg', id ?? '')?.itemLv).toBeGreaterThanOrEqual(2)
  expect(worn.id).toBe(pieceOf(stars, 2, 5))

  const accept = async () => (await ann.result(ProtoId.C_895, { slot: 5 })).result
  expect(await accept()).toBe(0)
  expect(await accept()).toBe(codeOf('e_param'))
  expect(itemAt(player, stars.container, 5)).toMatchObject({ id, randomMagics: magics, realId: worn.realId })

  expect((await cast(addToBag(6))).result).toBe(0)
  player.role.items = player.role.items?.filter(item => item !== worn) ?? []
  player.role.items.push(makeItem(player, pieceOf(stars, 1, 5), 1, stars.container, 5))
  // another piece in the same slot doesn't become the result
  expect(await accept()).toBe(codeOf('e_param'))
})

test('a dusty piece can be neither worn nor used for recasting before it is identified for its price', async () => {
  const { ann, player } = await start()
  player.role.stars = { 1: 10, 2: 10 }
  give(player, dustyIdOf(1, 1))
  const piece = player.role.items?.at(-1)
  if (!piece) throw new Error('nothing there')
  expect(piece.randomMagics).toBeUndefined()
  const identify = () => ann.result(ProtoId.C_893, { realId: piece.realId })
  const wear = { container: 0, slot: piece.currentIndexY, wanted: -1, realId: piece.realId }
  player.role.bindMoney = 0
  expect((await ann.result(ProtoId.C_551, wear)).result).toBe(codeOf('e_item_wear'))
  expect((await identify()).result).toBe(codeOf('e_money'))
  // it isn't accepted as material either
  player.role.items?.push(makeItem(player, pieceOf(stars, 1, 4), 1, stars.container, 4))
  const cast = await ann.result(ProtoId.C_894, { realId: piece.realId, slot: 4, isGuarded: 0 })
  expect(cast.result).toBe(codeOf('e_item'))
  player.role.bindMoney = row('XingXiuJdCfg', piece.id)?.needMoney ?? 0
  const { id = '', list = [], place = 0 } = await ann.ask(ProtoId.C_893, { realId: piece.realId })
  expect(player.role.bindMoney).toBe(0)
  expect(piece.id).toBe(id)
  expect(list).toHaveLength(2)
  // it stays in its constellation, the second
  expect(Math.floor(place / 4)).toBe(1)
  expect((await identify()).result).toBe(codeOf('e_item'))
  expect((await ann.result(ProtoId.C_551, wear)).result).toBe(0)
  expect(itemAt(player, stars.container, place)?.id).toBe(id)
})

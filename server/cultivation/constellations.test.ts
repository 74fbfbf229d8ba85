import { expect, test } from 'vitest'
import { EXCHANGE, GUARD, ROLLS, STARS } from '../../content/cultivation/constellations'
import { dustyIdOf, gearSets, pieceOf } from '../../content/items/sets'
import { findRow } from '../../content/tables'
import constellations from '../../content/tracks/constellations'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { countOf, give, type Item, itemAt, makeItem, newPiece, putIn } from '../base/goods/bag'
import { requestToWear } from '../base/goods/bag.fixture'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

/** The gear of the constellations: slots 0 to 3 are for the first one, 4 to 7 for the second one. */
const { stars } = gearSets

async function start() {
  const { join } = await startServer()
  const { client: ann, player } = await join('ann', 140)
  const wear = async (piece: Item) => (await ann.result(ProtoId.C_551, requestToWear(piece))).result
  /** Puts a piece for a slot into the bag. */
  const addToBag = (slot: number): Item => {
    putIn(player, [newPiece(player, pieceOf(stars, 1, slot))])
    return player.role.items?.at(-1) as Item
  }
  return { ann, player, wear, addToBag }
}

test('exchanges items for energy up to the daily limit', async () => {
  const { ann, player } = await start()
  const exchange = async () => (await ann.result(ProtoId.C_892)).result
  const { id } = constellations.material
  expect(await exchange()).toBe(codeOf('e_item'))
  give(player, id, 999)
  for (let i = 0; i < EXCHANGE.times; i++) expect(await exchange()).toBe(0)
  expect(await exchange()).toBe(codeOf('e_star_times'))
  expect(countOf(player, id)).toBe(999 - EXCHANGE.times * EXCHANGE.pieces)
  expect(player.role.starEnergy).toBe(EXCHANGE.times * EXCHANGE.energy)
})

test('lights the stars of the constellations with energy, one constellation after the other', async () => {
  const { ann, player } = await start()
  const light = async (constellation: number) =>
    (await ann.result(ProtoId.C_891, { branch: constellation })).result
  expect(await light(1)).toBe(REFUSED_WITH_DETAILS)
  const { starValue: price = 0 } = findRow('XingXiuUpLvCfg', '100') ?? {}
  player.role.starEnergy = price + 5
  const before = player.force.maxHp
  expect(await light(1)).toBe(0)
  expect(player.force.maxHp).toBeGreaterThan(before)
  expect(player.role.starEnergy).toBe(5)
  expect(await light(2)).toBe(codeOf('e_turn'))
  // there are only seven constellations
  expect(await light(8)).toBe(codeOf('e_param'))
  Object.assign(player.role, { stars: { 1: STARS }, starEnergy: 1e6 })
  expect(await light(1)).toBe(codeOf('e_max'))
  expect(await light(2)).toBe(0)
})

test('a constellation’s piece can be worn only with enough stars', async () => {
  const { player, wear, addToBag } = await start()
  const slot = 1
  const { lv: neededStars = 0 } = findRow('XingXiuOpenCfg', slot) ?? {}
  const piece = addToBag(slot)
  player.role.stars = { 1: neededStars - 1 }
  expect(await wear(piece)).toBe(codeOf('e_star_low'))
  player.role.stars = { 1: neededStars }
  expect(await wear(piece)).toBe(0)
  expect(itemAt(player, stars.container, slot)?.id).toBe(piece.id)
})

test('a recast result can be accepted once, and only for the piece that was recast', async () => {
  const { ann, player, addToBag } = await start()
  const slot = 5
  const wornId = pieceOf(stars, 2, slot)
  const worn = makeItem(player, wornId, 1, stars.container, slot)
  player.role.items?.push(worn)
  player.role.bindGold = 1000
  give(player, GUARD, 5)
  const recast = ({ realId }: Item) => ann.result(ProtoId.C_894, { realId, slot, isGuarded: 0 })
  const pieceOfThirdConstellation = addToBag(8)
  expect((await recast(pieceOfThirdConstellation)).result).toBe(codeOf('e_item'))

  const material = addToBag(4)
  const { needGold = 0, items: guards = 0 } = findRow('XingXiuChongZhuCfg', slot) ?? {}
  const guarded = { realId: material.realId, slot, isGuarded: 1 }
  expect((await ann.ask(ProtoId.C_894, guarded)).piece).toBe(worn.realId)
  expect(player.role.bindGold).toBe(1000 - needGold)
  expect(countOf(player, GUARD)).toBe(5 - guards)
  expect(player.role.items).not.toContain(material)
  const { id, magics } = player.role.cast ?? {}
  // guarded by stones, the piece doesn't lose tiers
  expect(findRow('EquipCfg', id ?? '')?.itemLv).toBeGreaterThanOrEqual(2)
  // it stays as it was until the player accepts the result
  expect(worn.id).toBe(wornId)

  const accept = async () => (await ann.result(ProtoId.C_895, { slot })).result
  expect(await accept()).toBe(0)
  expect(await accept()).toBe(codeOf('e_param'))
  expect(itemAt(player, stars.container, slot)).toMatchObject({
    id,
    randomMagics: magics,
    realId: worn.realId,
  })

  expect((await recast(addToBag(6))).result).toBe(0)
  player.role.items = player.role.items?.filter(item => item !== worn) ?? []
  player.role.items.push(makeItem(player, pieceOf(stars, 1, slot), 1, stars.container, slot))
  // another piece in the same slot doesn't become the result
  expect(await accept()).toBe(codeOf('e_param'))
})

test('a dusty piece can be neither worn nor used for recasting before it is identified for its price', async () => {
  const { ann, player, wear } = await start()
  player.role.stars = { 1: STARS, 2: STARS }
  // a piece of tier 1; constellations are counted from 0 here, so it belongs to the second one
  give(player, dustyIdOf(1, 1))
  const piece = player.role.items?.at(-1) as Item
  expect(piece.randomMagics).toBeUndefined()
  const identify = () => ann.result(ProtoId.C_893, { realId: piece.realId })
  player.role.bindMoney = 0
  expect(await wear(piece)).toBe(codeOf('e_item_wear'))
  expect((await identify()).result).toBe(codeOf('e_money'))
  const slot = 4
  player.role.items?.push(makeItem(player, pieceOf(stars, 1, slot), 1, stars.container, slot))
  const recasting = await ann.result(ProtoId.C_894, { realId: piece.realId, slot, isGuarded: 0 })
  expect(recasting.result).toBe(codeOf('e_item'))

  player.role.bindMoney = findRow('XingXiuJdCfg', piece.id)?.needMoney ?? 0
  const { id = '', list = [], place = 0 } = await ann.ask(ProtoId.C_893, { realId: piece.realId })
  expect(player.role.bindMoney).toBe(0)
  expect(piece.id).toBe(id)
  expect(list).toHaveLength(ROLLS)
  // the new piece belongs to the second constellation, too
  expect([4, 5, 6, 7]).toContain(place)
  expect((await identify()).result).toBe(codeOf('e_item'))
  expect(await wear(piece)).toBe(0)
  expect(itemAt(player, stars.container, place)?.id).toBe(id)
})

import { expect, test } from 'vitest'
import { EXCHANGE, GUARD } from '../../content/cultivation/constellations'
import { dustyOf, gearSets, pieceOf } from '../../content/items/sets'
import { row } from '../../content/tables'
import constellations from '../../content/tracks/constellations'
import { ProtoId } from '../../protocol/ids'
import { countOf, give, itemAt, make, newPiece, putIn } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { REFUSED_WITH_DETAILS, startServer } from '../client.fixture'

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
const rise = async (ann: Ann, branch: number) => (await ann.result(ProtoId.C_891, { branch })).result

test('stars are lit with energy, which things become so often a day, one constellation after the other', async () => {
  const { ann, player } = await start()
  const { id } = constellations.material
  expect(await rise(ann, 1)).toBe(REFUSED_WITH_DETAILS)
  expect((await ann.result(ProtoId.C_892)).result).toBe(codeOf('e_item'))
  give(player, id, 999)
  for (let i = 0; i < EXCHANGE.times; i++) expect((await ann.result(ProtoId.C_892)).result).toBe(0)
  expect((await ann.result(ProtoId.C_892)).result).toBe(codeOf('e_star_times'))
  expect(countOf(player, id)).toBe(999 - EXCHANGE.times * EXCHANGE.pieces)
  expect(player.role.starEnergy).toBe(EXCHANGE.times * EXCHANGE.energy)

  const before = player.force.maxHp
  expect(await rise(ann, 1)).toBe(0)
  expect(player.force.maxHp).toBeGreaterThan(before)
  expect(player.role.starEnergy).toBe(
    EXCHANGE.times * EXCHANGE.energy - (row('XingXiuUpLvCfg', '100')?.starValue ?? 0),
  )
  expect([await rise(ann, 2), await rise(ann, 8)]).toEqual([codeOf('e_turn'), codeOf('e_param')])
  Object.assign(player.role, { stars: { 1: 10 }, starEnergy: 1e6 })
  expect([await rise(ann, 1), await rise(ann, 2)]).toEqual([codeOf('e_max'), 0])
})

test('a thing of a constellation is worn when its stars shine', async () => {
  const { ann, player } = await start()
  putIn(player, [newPiece(player, pieceOf(stars, 1, 1))])
  const piece = player.role.items?.at(-1)
  if (!piece) throw new Error('nothing there')
  const wear = { container: 0, slot: piece.currentIndexY, wanted: -1, realId: piece.realId }
  player.role.stars = { 1: 2 }
  expect((await ann.result(ProtoId.C_551, wear)).result).toBe(codeOf('e_star_low'))
  player.role.stars = { 1: 3 }
  expect((await ann.result(ProtoId.C_551, wear)).result).toBe(0)
  expect(itemAt(player, stars.place, 1)?.id).toBe(piece.id)
})

test('what was cast and paid for waits until it is kept, once, and only for its piece', async () => {
  const { ann, player } = await start()
  const worn = make(player, pieceOf(stars, 2, 5), 1, stars.place, 5)
  player.role.items?.push(worn)
  player.role.bindGold = 1000
  give(player, GUARD, 5)
  const put = (slot: number, tier = 1) => {
    putIn(player, [newPiece(player, pieceOf(stars, tier, slot))])
    return player.role.items?.at(-1)?.realId ?? ''
  }
  const cast = (realId: string, isGuarded = 0) => ann.result(ProtoId.C_894, { realId, slot: 5, isGuarded })
  // of another constellation
  expect((await cast(put(8))).result).toBe(codeOf('e_item'))
  const material = put(4)
  const { needGold = 0, items = 0 } = row('XingXiuChongZhuCfg', 5) ?? {}
  const wish = { realId: material, slot: 5, isGuarded: 1 }
  expect((await ann.ask(ProtoId.C_894, wish)).piece).toBe(worn.realId)
  expect([player.role.bindGold, countOf(player, GUARD)]).toEqual([1000 - needGold, 5 - items])
  expect(player.role.items?.some(({ realId }) => realId === material)).toBe(false)
  const { id, magics } = player.role.cast ?? {}
  // protected, it is no worse
  expect(row('EquipCfg', id ?? '')?.itemLv).toBeGreaterThanOrEqual(2)
  expect(worn.id).toBe(pieceOf(stars, 2, 5))

  const keep = async () => (await ann.result(ProtoId.C_895, { slot: 5 })).result
  expect([await keep(), await keep()]).toEqual([0, codeOf('e_param')])
  expect(itemAt(player, stars.place, 5)).toMatchObject({ id, randomMagics: magics, realId: worn.realId })

  expect((await cast(put(6))).result).toBe(0)
  player.role.items = player.role.items?.filter(item => item !== worn) ?? []
  player.role.items.push(make(player, pieceOf(stars, 1, 5), 1, stars.place, 5))
  expect(await keep()).toBe(codeOf('e_param'))
})

test('what lies in the dust can’t be worn before one has paid to see which thing of its constellation it is', async () => {
  const { ann, player } = await start()
  player.role.stars = { 1: 10, 2: 10 }
  give(player, dustyOf(1, 1))
  const piece = player.role.items?.at(-1)
  if (!piece) throw new Error('nothing there')
  expect(piece.randomMagics).toBeUndefined()
  const see = () => ann.result(ProtoId.C_893, { realId: piece.realId })
  const wear = { container: 0, slot: piece.currentIndexY, wanted: -1, realId: piece.realId }
  player.role.bindMoney = 0
  expect([(await ann.result(ProtoId.C_551, wear)).result, (await see()).result]).toEqual([
    codeOf('e_item_wear'),
    codeOf('e_money'),
  ])
  // nor does another one take it in
  player.role.items?.push(make(player, pieceOf(stars, 1, 4), 1, stars.place, 4))
  const cast = await ann.result(ProtoId.C_894, { realId: piece.realId, slot: 4, isGuarded: 0 })
  expect(cast.result).toBe(codeOf('e_item'))
  player.role.bindMoney = row('XingXiuJdCfg', piece.id)?.needMoney ?? 0
  const { realId = '', list = [], place = 0 } = await ann.ask(ProtoId.C_893, { realId: piece.realId })
  expect([player.role.bindMoney, piece.id, list.length]).toEqual([0, realId, 2])
  expect(Math.floor(place / 4)).toBe(1)
  expect((await see()).result).toBe(codeOf('e_item'))
  expect((await ann.result(ProtoId.C_551, wear)).result).toBe(0)
  expect(itemAt(player, stars.place, place)?.id).toBe(realId)
})

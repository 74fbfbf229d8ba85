import { expect, test } from 'vitest'
import { crystalsByStage, grades, HUNT_BAG, OPEN, PAGE, pieceOf } from '../../content/cultivation/destiny'
import { findRow } from '../../content/tables'
import destiny from '../../content/tracks/destiny'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { BAG, countOf, give, type Item, itemAt, makeItem, newBoundPiece, putIn } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

/** The containers: worn pieces, hunted pieces that wait to be picked up, and the bag of the others. */
const { equipLieMing, lieMingPackge, mingGePackge } = ItemIndex
/** The value of `wish` in the request C_817 for locking a piece, so that it can't be given up by mistake. */
const LOCK = 1

async function start() {
  const { join } = await startServer()
  const { client: ann, player } = await join('ann', 130)
  const result = async (id: Parameters<typeof ann.result>[0], body?: object) =>
    (await ann.result(id, body as never)).result
  /** Gives the player a piece of a kind and a grade, both counted from 0. */
  const add = (kind: number, grade: number, container: number = mingGePackge) => {
    putIn(player, [{ ...newBoundPiece(player, pieceOf(kind, grade)), lv: 1 }], { container })
    const piece = player.role.items?.at(-1)
    if (!piece) throw new Error('no piece')
    return piece
  }
  /** Lets the player wear a piece. */
  const addWorn = (kind: number, grade: number) => {
    const slot = 1
    const piece = makeItem(player, pieceOf(kind, grade), 1, equipLieMing, slot)
    player.role.items?.push(piece)
    return { id: piece.id, slot }
  }
  const piecesIn = (container: number) =>
    player.role.items?.filter(({ currentIndexX }) => currentIndexX === container) ?? []
  return { ann, player, result, add, addWorn, piecesIn }
}

test('a hunt costs its price, brings a piece and crystals, and needs room', async () => {
  const { ann, player, result, add, piecesIn } = await start()
  expect(await result(ProtoId.C_811, { isJump: 0 })).toBe(codeOf('e_item'))
  give(player, destiny.material.id, 10)
  const { list, count, lieMingId } = await ann.ask(ProtoId.C_811, { isJump: 0 })
  expect(list.length).toBe(1)
  expect(count).toBe(1)
  expect(lieMingId).toEqual(player.role.destiny?.stage)
  expect(piecesIn(lieMingPackge).map(({ realId }) => realId)).toEqual(list.map(({ realId }) => realId))
  expect(countOf(player, destiny.material.id)).toBe(9)
  expect(player.role.destiny?.crystals).toBe(crystalsByStage[0])

  while (piecesIn(lieMingPackge).length < HUNT_BAG) add(0, 0, lieMingPackge)
  expect(await result(ProtoId.C_811, { isJump: 0 })).toBe(codeOf('e_destiny_hunted'))
  expect(countOf(player, destiny.material.id)).toBe(9)
  // all hunted pieces fit into the bag, which is full then
  expect(await result(ProtoId.C_818)).toBe(0)
  expect(piecesIn(mingGePackge)).toHaveLength(PAGE)
  expect(await result(ProtoId.C_818)).toBe(codeOf('e_destiny_room'))
})

test('wears one piece of each kind in the open slots', async () => {
  const { player, result, add, piecesIn } = await start()
  const wear = (piece: ReturnType<typeof add>, slot: number) =>
    result(ProtoId.C_551, {
      container: mingGePackge,
      slot: piece.currentIndexY,
      wanted: slot,
      realId: piece.realId,
    })
  const before = player.force.maxHp
  const [plain, better] = [add(3, 0), add(3, 2)]
  expect(await wear(plain, 1)).toBe(0)
  expect(itemAt(player, equipLieMing, 1)?.id).toBe(plain.id)
  expect(player.force.maxHp).toBeGreaterThan(before)
  // a second piece of the kind replaces the first, whatever slot is requested
  expect(await wear(better, 0)).toBe(0)
  expect(itemAt(player, equipLieMing, 1)?.id).toBe(better.id)
  // a piece for a closed slot goes into an open one
  expect(await wear(add(4, 0), OPEN)).toBe(0)
  expect(piecesIn(equipLieMing)).toHaveLength(2)
  // a piece of another kind replaces the one in the requested slot
  expect(await wear(add(5, 0), 0)).toBe(0)
  expect(piecesIn(equipLieMing)).toHaveLength(OPEN)
})

test('giving up the whole bag spares locked pieces, and those of kinds that aren’t worn', async () => {
  const { player, result, add, addWorn, piecesIn } = await start()
  addWorn(3, 2)
  const plain = add(3, 0)
  const locked = add(3, 1)
  const pieceOfUnwornKind = add(6, 4)
  expect(await result(ProtoId.C_817, { wish: LOCK, realId: locked.realId })).toBe(0)
  expect(await result(ProtoId.C_819, { container: mingGePackge })).toBe(0)
  expect(piecesIn(mingGePackge).map(({ id }) => id)).toEqual([locked.id, pieceOfUnwornKind.id])
  expect(player.role.destiny?.exp).toBe(findRow('LieMingUpgradeCfg', `${plain.id}_1`)?.tsexp)
})

test('a worn piece is raised with experience', async () => {
  const { player, result, addWorn } = await start()
  const { id, slot } = addWorn(3, 2)
  const { exp = 0 } = findRow('LieMingUpgradeCfg', `${id}_1`) ?? {}
  player.role.destiny = { slots: OPEN, cells: PAGE, exp, crystals: 0, stage: 1, times: 0 }
  expect(await result(ProtoId.C_812, { slot })).toBe(0)
  expect(itemAt(player, equipLieMing, slot)?.lv).toBe(2)
  expect(await result(ProtoId.C_812, { slot })).toBe(REFUSED_WITH_DETAILS)
})

test('destinies and other items can’t be moved into each other’s bag', async () => {
  const { player, result, add } = await start()
  const FREE_SLOT = 19
  const move = ({ realId, currentIndexX, currentIndexY }: Item, container: number) =>
    result(ProtoId.C_509, { realId, currentIndexX, currentIndexY, indexX: container, indexY: FREE_SLOT })
  expect(await move(add(0, 0), BAG)).toBe(codeOf('e_item'))
  const potion = player.role.items?.find(({ currentIndexX }) => currentIndexX === BAG) as Item
  expect(await move(potion, mingGePackge)).toBe(codeOf('e_item'))
})

test('opens a further slot for its price', async () => {
  const { player, result } = await start()
  // the fourth slot costs 60 charms, and needs three rebirths, the third of which comes with star 20
  Object.assign(player.role, { reincarnation: 20, gold: 100, bindGold: 0 })
  player.role.destiny = { slots: 3, cells: PAGE, exp: 0, crystals: 0, stage: 1, times: 0 }
  expect(await result(ProtoId.C_813)).toBe(0)
  expect(player.role.destiny.slots).toBe(4)
  expect(player.role.gold).toBe(40)
})

test('a locked piece can’t be given up', async () => {
  const { result, add } = await start()
  const { realId } = add(3, 1)
  expect(await result(ProtoId.C_817, { wish: LOCK, realId })).toBe(0)
  expect(await result(ProtoId.C_815, { container: mingGePackge, realId })).toBe(codeOf('e_destiny_locked'))
})

test('a piece can’t be bought without crystals', async () => {
  const { result } = await start()
  const bestGrade = grades.length - 1
  expect(await result(ProtoId.C_816, { id: pieceOf(0, bestGrade) })).toBe(REFUSED_WITH_DETAILS)
})

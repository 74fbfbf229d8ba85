import { expect, test } from 'vitest'
import { crystals, HUNT_BAG, OPEN, PAGE, pieceOf } from '../../content/cultivation/destiny'
import { row } from '../../content/tables'
import destiny from '../../content/tracks/destiny'
import { ProtoId } from '../../protocol/ids'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { countOf, give, itemAt, newPiece, putIn } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { REFUSED_WITH_DETAILS, startServer } from '../client.fixture'

const { equipLieMing, lieMingPackge, mingGePackge } = ItemIndex

async function start() {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  setLevel(player, 130)
  const result = async (id: Parameters<typeof ann.result>[0], wish?: object) =>
    (await ann.result(id, wish as never)).result
  const put = (kind: number, grade: number, container: number = mingGePackge) => {
    putIn(player, [{ ...newPiece(player, pieceOf(kind, grade), 1, 1), lv: 1 }], { container })
    const piece = player.role.items?.at(-1)
    if (!piece) throw new Error('no piece')
    return piece
  }
  const lying = (container: number) =>
    player.role.items?.filter(({ currentIndexX }) => currentIndexX === container) ?? []
  return { ann, player, result, put, lying }
}

test('a hunt costs its price, brings a piece and crystals, and needs room', async () => {
  const { ann, player, result, put, lying } = await start()
  expect(await result(ProtoId.C_811, { isJump: 0 })).toBe(codeOf('e_item'))
  give(player, destiny.material.id, 10)
  const { list, count, lieMingId } = await ann.ask(ProtoId.C_811, { isJump: 0 })
  expect([list.length, count, lieMingId]).toEqual([1, 1, player.role.destiny?.stage])
  expect(lying(lieMingPackge).map(({ realId }) => realId)).toEqual(list.map(({ realId }) => realId))
  expect([countOf(player, destiny.material.id), player.role.destiny?.crystals]).toEqual([9, crystals[0]])

  while (lying(lieMingPackge).length < HUNT_BAG) put(0, 0, lieMingPackge)
  expect(await result(ProtoId.C_811, { isJump: 0 })).toBe(codeOf('e_destiny_hunted'))
  expect(countOf(player, destiny.material.id)).toBe(9)
  // all of them fit into the bag, which is full then
  expect([await result(ProtoId.C_818), lying(mingGePackge).length]).toEqual([0, PAGE])
  expect(await result(ProtoId.C_818)).toBe(codeOf('e_destiny_room'))
})

test('one of each kind is worn, in slots that are open, and grows by those that are given up', async () => {
  const { player, result, put, lying } = await start()
  const wear = (piece: ReturnType<typeof put>, slot: number) =>
    result(ProtoId.C_551, {
      container: mingGePackge,
      slot: piece.currentIndexY,
      wanted: slot,
      realId: piece.realId,
    })
  const before = player.force.maxHp
  const [plain, better] = [put(3, 0), put(3, 2)]
  expect([await wear(plain, 1), itemAt(player, equipLieMing, 1)?.id]).toEqual([0, plain.id])
  expect(player.force.maxHp).toBeGreaterThan(before)
  // another of its kind takes its place, wherever it should go
  expect([await wear(better, 0), itemAt(player, equipLieMing, 1)?.id]).toEqual([0, better.id])
  expect([await wear(put(4, 0), OPEN), lying(equipLieMing).length]).toEqual([0, 2])
  expect(await wear(put(5, 0), 0)).toBe(0)
  expect(lying(equipLieMing)).toHaveLength(OPEN)

  // the locked one, and one of a kind that isn't worn, stay
  const kept = put(3, 1)
  put(6, 4)
  expect(await result(ProtoId.C_817, { wish: 1, realId: kept.realId })).toBe(0)
  expect(await result(ProtoId.C_819, { container: mingGePackge })).toBe(0)
  expect(lying(mingGePackge).map(({ id }) => id)).toEqual(expect.arrayContaining([kept.id, pieceOf(6, 4)]))
  expect(player.role.destiny?.exp).toBeGreaterThanOrEqual(
    row('LieMingUpgradeCfg', `${plain.id}_1`)?.tsexp ?? 0,
  )

  const need = row('LieMingUpgradeCfg', `${better.id}_1`)?.exp ?? 0
  Object.assign(player.role.destiny ?? {}, { exp: need })
  expect([await result(ProtoId.C_812, { slot: 1 }), itemAt(player, equipLieMing, 1)?.lv]).toEqual([0, 2])
  expect(await result(ProtoId.C_812, { slot: 1 })).toBe(REFUSED_WITH_DETAILS)
})

test('destinies and other things stay in their own bags', async () => {
  const { player, result, put } = await start()
  const piece = put(0, 0)
  const move = (realId: string, from: number, slot: number, to: number) =>
    result(ProtoId.C_509, { realId, currentIndexX: from, currentIndexY: slot, indexX: to, indexY: 19 })
  expect(await move(piece.realId, mingGePackge, piece.currentIndexY, 0)).toBe(codeOf('e_item'))
  const potion = player.role.items?.find(({ currentIndexX }) => currentIndexX === 0)
  expect(await move(potion?.realId ?? '', 0, potion?.currentIndexY ?? 0, mingGePackge)).toBe(codeOf('e_item'))
})

test('a slot costs its price, what grows needs points, and a locked piece stays as it is', async () => {
  const { player, result, put } = await start()
  Object.assign(player.role, { reincarnation: 30, gold: 100, bindGold: 0 })
  player.role.destiny = { slots: 3, cells: 20, exp: 0, crystals: 0, stage: 0, times: 0 }
  expect([await result(ProtoId.C_813), player.role.gold]).toEqual([0, 40])
  const { realId } = put(3, 1)
  expect(await result(ProtoId.C_817, { wish: 1, realId })).toBe(0)
  expect(await result(ProtoId.C_815, { container: mingGePackge, realId })).toBe(codeOf('e_destiny_locked'))
  expect(await result(ProtoId.C_816, { id: 'MG15' })).toBe(REFUSED_WITH_DETAILS)
})

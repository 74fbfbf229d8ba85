// A player's settings for automatic hunting, recycling and picking up items.
import { expect, test } from 'vitest'
import { ITEM } from '../../content/items/ids'
import { gearSets, piecesOf } from '../../content/items/sets'
import { ProtoId } from '../../protocol/ids'
import { startServer } from '../client.fixture'

/** 续命丹, a stronger potion than `ITEM.healingPotion`. */
const STRONG_POTION = '290002'
const ON = 1
const OFF = 0

/** A setting for automatic hunting, by its key. */
const setting = (key: string, choice: number) => ({ key, choice })
/** A setting for recycling: of a kind of gear (a number), of an item (its id), or of a single piece (its `realId`). */
const recycling = (what: string, choice: number) => setting(`recyle_${what}`, choice)

async function start() {
  const { join, play } = await startServer()
  const { client, player } = await join('ann')
  const readRecycling = async () => (await client.ask(ProtoId.C_35)).huishous
  return { client, player, play, readRecycling }
}

test('settings arrive in parts, are saved, and are sent at the next login', async () => {
  const { client, play } = await start()
  // without saved settings the answer is empty
  expect((await client.result(ProtoId.C_36)).body).toBeUndefined()
  client.send(ProtoId.C_31, { map: 'm1&m2' })
  client.send(ProtoId.C_31, {
    items: [setting(ITEM.healingPotion, ON), setting(STRONG_POTION, ON)],
    huishous: [recycling('1', ON)],
  })
  client.send(ProtoId.C_31, { items: [setting(STRONG_POTION, OFF)] })
  // finished guides are saved, except those that don't exist
  client.send(ProtoId.C_31, { items: [setting('guide_walk', 1), setting('guide_nothing', 1)] })
  for (const type of [1, 2]) client.send(ProtoId.C_34, { itemList: [{ type, typevalue: type }] })
  await client.quiet()
  client.socket.close()

  const returned = await play('ann')
  expect(await returned.ask(ProtoId.C_35)).toEqual({
    map: 'm1,m2',
    isUsual: false,
    items: [setting(ITEM.healingPotion, ON), setting(STRONG_POTION, OFF), setting('guide_walk', 1)],
    huishous: [recycling('1', ON)],
  })
  expect((await returned.ask(ProtoId.C_36)).itemList).toMatchObject([{ type: 1 }, { type: 2, typevalue: 2 }])
})

test('a switched-off kind is only saved if settings for some of its items are known', async () => {
  const { client, readRecycling } = await start()
  // 铁刀 (E100) is of kind 1
  client.send(ProtoId.C_31, { huishous: ['E100', '1', '2'].map(what => recycling(what, OFF)) })
  expect(await readRecycling()).toEqual([recycling('E100', OFF), recycling('1', OFF)])
})

test('the setting for a single piece is saved until the player has it no more', async () => {
  const { client, player, readRecycling } = await start()
  const ownPiece = player.role.items?.[0]?.realId ?? ''
  // nobody has a piece "i0"
  client.send(ProtoId.C_31, { huishous: [recycling(ownPiece, OFF), recycling('i0', OFF)] })
  expect(await readRecycling()).toEqual([recycling(ownPiece, OFF)])
  player.role.items = []
  client.send(ProtoId.C_31, { huishous: [recycling('1', ON)] })
  expect(await readRecycling()).toEqual([recycling('1', ON)])
})

test('zodiac gear takes over the setting of the kind to which it once belonged', async () => {
  const { client, readRecycling } = await start()
  const [piece = ''] = piecesOf(gearSets.zodiac, 1)
  const [sets, zodiac] = ['6', '7']
  client.send(ProtoId.C_31, { huishous: [recycling(sets, ON), recycling(piece, ON)] })
  expect(await readRecycling()).toContainEqual(recycling(zodiac, ON))
})

test('settings from the time when jewellery was a kind of its own are converted, once', async () => {
  const { player, readRecycling } = await start()
  // the kinds were 1 for weapons and clothes, and 2 for jewellery; now 1 is ordinary gear and 2 fine gear
  const [weapon, ring, fineWeapon] = ['E400', 'E436', 'EF400']
  player.role.hangUp = {
    map: '',
    isUsual: false,
    items: [],
    huishous: [recycling('1', ON), recycling(weapon, ON), recycling('2', OFF), recycling(ring, ON)],
  }
  const converted = await readRecycling()
  for (const what of ['1', weapon]) expect(converted).toContainEqual(recycling(what, ON))
  for (const what of ['2', ring, fineWeapon]) expect(converted).toContainEqual(recycling(what, OFF))
  expect(await readRecycling()).toEqual(converted)
})

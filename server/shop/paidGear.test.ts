import { expect, test } from 'vitest'
import { rechargeIdOf } from '../../content/activities/plan'
import { ladder, swords } from '../../content/activities/plans/swords'
import { ITEM } from '../../content/items/ids'
import { ProtoId } from '../../protocol/ids'
import { ACTIVE_STATUS } from '../../src/config/enums'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { RING_SLOT, ringAt } from '../../src/items/worn/ring'
import { BAG, countOf, itemAt, makeItem, sizeOf } from '../base/goods/bag'
import { sendMail } from '../base/goods/mail'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'
import { settle } from '../payment/orders'
import { credit } from '../payment/totals'
import type { Player } from '../world/Player'

/** The containers of the swords and of ordinary gear. */
const { bafuqequip, equipNormal } = ItemIndex
/** The first sword and the ring as they were before they could be worn. */
const [OLD_SWORD, OLD_RING] = ['310901', '310905']
/** The activity that sells the first sword. */
const FIRST_SWORD = 'kf_bfjh2'
const wornId = (player: Player, container: number, slot: number) => itemAt(player, container, slot)?.id
const ringId = (player: Player) => wornId(player, equipNormal, RING_SLOT)

async function startWithPlayer() {
  const { join, server, clock } = await startServer()
  server.game.turn()
  const { client, player } = await join('ann', 150)
  player.role.items = []
  /** Orders one of the four swords by its index, and returns the order's id or the code of the refusal. */
  const order = async (i: number) => {
    const { id = '', gift = 0 } = swords[i] ?? {}
    const request = { recharge: rechargeIdOf(gift), gift, activity: id, part: `${id}_1` }
    const { result } = await client.result(ProtoId.C_309, request)
    return result || (player.role.ordered?.at(-1) ?? '')
  }
  const pay = (orderId: string | number, i: number) =>
    settle(server.game, String(orderId), (swords[i]?.yuan ?? 0) * 100)
  /** The states of a sword's two offers: for real money, and for charms. */
  const status = async (i: number) =>
    (await client.ask(ProtoId.C_201, { id: swords[i]?.id ?? '' })).list.map(offer => offer.status)
  return { client, player, server, clock, order, pay, status }
}

test('the swords are sold in order, once each, and strengthen the player for good', async () => {
  const { player, order, pay, status } = await startWithPlayer()
  const { Active_HasGet: sold, Active_NotGet: notSold } = ACTIVE_STATUS
  expect(await order(1)).toBe(codeOf('e_notget'))
  const attack = player.force.attack[1]
  const firstOrder = await order(0)
  const secondOrder = await order(0)
  expect(pay(firstOrder, 0)).toBe('settled')
  expect(pay(secondOrder, 0)).toBe('settled')
  // no player has the same sword twice: the second payment becomes charms, ten for each of its 30 yuan
  expect(wornId(player, bafuqequip, 0)).toBe(swords[0]?.item)
  expect(player.role.gold).toBe(300)
  expect(player.force.attack[1]).toBeGreaterThan(attack)
  // a sword is sold for money or for charms: after either purchase both offers are closed
  expect(await status(0)).toEqual([sold, sold])
  expect(await status(1)).toEqual([notSold, notSold])
  expect(await order(0)).toBe(codeOf('e_pay_sold'))
  const maxHp = player.force.maxHp
  expect(pay(await order(1), 1)).toBe('settled')
  expect(player.force.maxHp).toBeGreaterThan(maxHp)
})

test('a paid sword waits for room in the bag, and is not sold again meanwhile', async () => {
  const { client, player, server, clock, order, pay } = await startWithPlayer()
  const orderId = await order(0)
  const stacks = Array.from({ length: sizeOf(player, BAG) }, (_, i) =>
    makeItem(player, ITEM.revivalPearl, 99, BAG, i),
  )
  player.role.items?.push(...stacks)
  client.heard.splice(0)
  pay(orderId, 0)
  expect((await client.next(ProtoId.S_316)).waiting).toEqual([swords[0]?.gift])
  // the bag has room now, but the server hasn't noticed yet
  player.role.items?.splice(0, 2)
  expect(await order(0)).toBe(codeOf('e_pay_room'))
  expect(wornId(player, bafuqequip, 0)).toBeUndefined()
  clock.time += 3_000
  server.game.turn()
  expect((await client.next(ProtoId.S_316)).waiting).toEqual([])
  expect(wornId(player, bafuqequip, 0)).toBe(swords[0]?.item)
})

test('the gifts for recharging are claimed in order, as far as the player has paid', async () => {
  const { client, player } = await startWithPlayer()
  const claim = async (step: number) => (await client.result(ProtoId.C_233, { step })).result
  const alreadyClaimed = codeOf('e_got')
  const tooEarly = codeOf('e_notget')
  expect(await claim(1)).toBe(tooEarly)
  credit(player, ladder[1]?.needRmb ?? 0)
  expect(await claim(2)).toBe(tooEarly)
  expect(await claim(1)).toBe(0)
  expect(await claim(1)).toBe(alreadyClaimed)
  expect(ringId(player)).toBe(ringAt(1))
  const { speed } = player.force
  expect(await claim(2)).toBe(0)
  expect(await claim(3)).toBe(tooEarly)
  // the gifts are counted from 1, and everything up to the last claimed one is refused like it
  expect(await claim(-1)).toBe(alreadyClaimed)
  expect(player.role.superGifts).toBe(2)
  // each step replaces the worn ring by a better one, which takes no room in the bag
  expect(ringId(player)).toBe(ringAt(2))
  expect(player.role.items?.some(({ id }) => id === ringAt(1))).toBe(false)
  expect(player.force.speed).toBeGreaterThan(speed)
})

test('old swords and rings of the bag are worn after the login, and as strong as before', async () => {
  const { join, server } = await startServer()
  const { client, player } = await join('ann', 150)
  // without the ring that new players are lent
  player.role.lentRing = { until: 0, isOver: true }
  const { speed, attack } = player.force
  player.role.superGifts = 4
  // the player has bought the first sword, and claimed four gifts, in which the ring was
  const isBought = { all: 1, day: 0, today: 1 }
  player.role.activities = { [FIRST_SWORD]: { since: 0, got: { [`${FIRST_SWORD}_1`]: isBought } } }
  player.role.items = [OLD_SWORD, OLD_RING].map((id, slot) => makeItem(player, id, 1, BAG, slot))
  // two mails wait, and the second one contains another item, too
  sendMail(server.game, player.id, { title: '', text: '', things: [[OLD_SWORD, 1]] })
  sendMail(server.game, player.id, {
    title: '',
    text: '',
    things: [
      [OLD_RING, 1],
      [ITEM.revivalPearl, 2],
    ],
  })
  server.game.welcome(player)
  // only the pearls are left in the mails, of which the newest comes first
  expect(player.role.mails?.slice(0, 2).map(({ things }) => things)).toEqual([
    [[ITEM.revivalPearl, 2]],
    undefined,
  ])
  expect(wornId(player, bafuqequip, 0)).toBe(swords[0]?.item)
  expect(wornId(player, bafuqequip, 1)).toBeUndefined()
  expect(ringId(player)).toBe(ringAt(4))
  expect(countOf(player, OLD_SWORD)).toBe(0)
  expect(countOf(player, OLD_RING)).toBe(0)
  // a ring of level 4 gives 2%, and its skill 1%
  expect(player.force.speed - speed).toBeCloseTo(0.03)
  expect(player.force.attack[1]).toBeGreaterThan(attack[1])
  const { realId = '' } = itemAt(player, bafuqequip, 0) ?? {}
  const takeOff = { container: bafuqequip, slot: 0, realId }
  expect((await client.result(ProtoId.C_552, takeOff)).result).toBe(codeOf('e_item_worn'))
})

test('the swords are sold for charms only in editions whose window offers it', async () => {
  const { client, player } = await startWithPlayer()
  player.role.gold = 5000
  /** Buys the first sword by the second of its offers, which is for charms. */
  const buyForCharms = async () =>
    (await client.result(ProtoId.C_202, { id: FIRST_SWORD, reward: `${FIRST_SWORD}_2` })).result === 0
  expect(await buyForCharms()).toBe(false)
  expect(player.role.gold).toBe(5000)
  const editionWithOffer = 'drovan1'
  if (player.link) player.link.edition = editionWithOffer
  expect(await buyForCharms()).toBe(true)
  expect(player.role.gold).toBe(5000 - (swords[0]?.charms ?? 0))
})

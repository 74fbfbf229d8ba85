// Gear for money: the four swords (四剑), which players buy, and the ring that comes with the gifts for recharges
// (超值豪礼).
import { swords } from '../../content/activities/plans/swords'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { RING_SLOT } from '../../src/items/worn/ring'
import { hasEditionSwitch } from '../base/editions'
import { giveAll, itemAt, needRoomFor, newBoundPiece, putOn, remove } from '../base/goods/bag'
import { magicsOfRow } from '../base/growth/climb'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { totalsOf } from '../payment/totals'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'
import { ringOf, sendLentRing } from './ring'

declare module '../base/Role' {
  interface Role {
    /** How many of the gifts for recharges the character has claimed. */
    superGifts?: number
  }
}

const { bafuqequip, equipNormal } = ItemIndex

/** The swords and the ring as they were before they could be worn: items in bags and letters. */
const oldItems = ['310901', '310902', '310903', '310904', '310905']

/** Puts on the gear that a player has bought or claimed, and removes the old items that stood for it. */
function replaceOldItems(player: Player): void {
  const { items = [], mails = [], activities = {}, superGifts = 0 } = player.role
  for (const [place, { id, item }] of swords.entries())
    if (activities[id]?.got && !itemAt(player, bafuqequip, place)) putOn(player, newBoundPiece(player, item))
  if (superGifts && !itemAt(player, equipNormal, RING_SLOT)) putOn(player, ringOf(player, superGifts))
  const outdated = items.filter(({ id }) => oldItems.includes(id))
  if (outdated.length) remove(player, outdated)
  for (const mail of mails) {
    const things = mail.things?.filter(([id]) => !oldItems.includes(id))
    if (things?.length) mail.things = things
    else delete mail.things
  }
}

/** All that the player has paid, in cents. One edition also counts the money of red packets, as its client does. */
const totalPaid = (player: Player): number =>
  totalsOf(player).all + (hasEditionSwitch(player, 'isBellwyn') ? (player.role.packets?.left ?? 0) : 0)

export default feature({
  record: ({ role }) => ({ superGiftIndex: role.superGifts ?? 0 }),

  ready: replaceOldItems,

  *magics({ role }) {
    for (const { id, currentIndexX } of role.items ?? [])
      if (currentIndexX === bafuqequip)
        yield* magicsOfRow(findRow('FakeSkillCfg', findRow('EquipCfg', id)?.tipsskill ?? ''))
  },

  requests: {
    [ProtoId.C_233](player, { step }) {
      needSystem(player, 'so_chaozhihaoli')
      const { role } = player
      const claimed = role.superGifts ?? 0
      if (step <= claimed) throw new Refusal('e_got')
      const gift = findRow('ChaoZhiCfg', step)
      if (!gift || step > claimed + 1 || totalPaid(player) < gift.needRmb) throw new Refusal('e_notget')
      needRoomFor(player, gift.rebate_item)
      role.superGifts = step
      const things = gift.rebate_item.filter(([id]) => id !== gift.equipId)
      giveAll(player, things, [ringOf(player, step)])
      // an expired loan is no longer shown to a player who owns a ring
      sendLentRing(player)
      return { step }
    },
  },
})

// The plan of the four swords, and the ladder of gifts for all that was paid.
import { ring, skillOf, swords } from '../../content/activities/swords'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { giveAll, needRoomFor } from '../bag'
import { strengthen } from '../character'
import { isIn } from '../editions'
import { feature } from '../feature'
import { given } from '../growth'
import { totalsOf } from '../payment/totals'
import { Refusal } from '../Refusal'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../Role' {
  interface Role {
    /** How many gifts of the ladder it has had. */
    superGifts?: number
  }
}

const owns = ({ role }: Player, id: string): boolean =>
  Object.keys(role.activities?.[id]?.got ?? {}).length > 0

/** In cents. Some editions count what red packets hold, too, as their client does. */
const paidInAll = (player: Player): number =>
  totalsOf(player).all + (isIn(player, 'isBellwyn') ? (player.role.packets?.left ?? 0) : 0)

export default feature({
  record: ({ role }) => ({ superGiftIndex: role.superGifts ?? 0 }),

  *magics(player) {
    for (const { id, item } of swords) if (owns(player, id)) yield* given(row('FakeSkillCfg', skillOf(item)))
    if ((player.role.superGifts ?? 0) >= ring.step) yield* given(row('FakeSkillCfg', skillOf(ring.item)))
  },
  // a sword, maybe
  paid: strengthen,
  asked(player, id) {
    if (id === ProtoId.C_202 && swords.some(sword => owns(player, sword.id))) strengthen(player)
  },

  requests: {
    [ProtoId.C_233](player, { intValue: step }) {
      needSystem(player, 'so_chaozhihaoli')
      const { role } = player
      const had = role.superGifts ?? 0
      if (step <= had) throw new Refusal('e_got')
      const gift = row('ChaoZhiCfg', step)
      if (!gift || step > had + 1 || paidInAll(player) < gift.needRmb) throw new Refusal('e_notget')
      needRoomFor(player, gift.rebate_item)
      role.superGifts = step
      giveAll(player, gift.rebate_item)
      if (step === ring.step) strengthen(player)
      return { intValue: step }
    },
  },
})

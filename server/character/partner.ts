// The partner (伙伴), who fights at the player's side: its level, skins and fighting mode.
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ACTIVATION_ITEM } from '../../src/character/partner/partnerItem'
import { partnerLevels, partnerSkins } from '../../src/character/partner/tracks'
import { give, hasRoomFor } from '../base/goods/bag'
import { hasItem } from '../base/goods/lasting'
import { changeAndTell } from '../base/growth/attributes'
import { updateStrength } from '../base/growth/character'
import { ladder } from '../base/growth/ladder'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { isOpen } from '../world/rules'
import { escort } from './companions'

/** The system of the partner. Its id means "pet", but pets belong to the wardrobe. */
const SYSTEM = 'so_chongwu'
/** The fighting modes: attack the owner's targets, or attack by itself. */
const [FOLLOW, ACTIVE] = [0, 1]

declare module '../base/Role' {
  interface Role {
    /** The partner's level; absent without a partner. */
    partner?: number
    /** The fighting mode, `FOLLOW` or `ACTIVE`. */
    partnerMode?: number
    /** The stars of each skin, by its id. */
    partnerSkins?: Record<string, number>
    /** The id of the skin that the partner wears. */
    partnerSkin?: string
  }
}

export default feature({
  parts: [
    ladder({ track: partnerLevels, field: 'partner', grown: escort, reply: ({ partner }) => partner }),
    ladder({
      track: partnerSkins,
      field: 'partnerSkins',
      branch: ({ id }) => id,
      needs: needPartner,
      // with all of its stars a skin looks different
      grown: escort,
      reply: ({ partner }) => partner,
    }),
  ],
  prepare: player => (player.role.partner ? { partner: player.partner } : {}),

  matures(player) {
    if (isOpen(player, SYSTEM)) player.role.partner ||= 1
  },

  ready: giveActivationItem,

  requests: {
    // a request for the worn skin takes it off
    [ProtoId.C_733](player, { id }) {
      const { role } = needPartner(player)
      if (!Object.hasOwn(role.partnerSkins ?? {}, id)) throw new Refusal('e_notget')
      role.partnerSkin = role.partnerSkin === id ? '' : id
      escort(player)
      return { id: Number(role.partnerSkin) }
    },
    [ProtoId.C_735](player) {
      const { role } = needPartner(player)
      role.partnerMode = role.partnerMode === ACTIVE ? FOLLOW : ACTIVE
      return player.partner
    },
  },
})

/** Refuses players without a partner. */
function needPartner(player: Player): Player {
  if (!player.role.partner) throw new Refusal('e_notget')
  return player
}

/** Gives the item that brings a partner to players who can have one but don't. */
function giveActivationItem(player: Player): void {
  const { role, isBot } = player
  if (isBot || role.partner || !isOpen(player, SYSTEM) || hasItem(player, ACTIVATION_ITEM)) return
  if (hasRoomFor(player, [[ACTIVATION_ITEM, 1]])) give(player, ACTIVATION_ITEM)
}

/** Sets the partner's level, for the commands of game masters. */
export function givePartner(player: Player, level: number): void {
  if (!findRow('HuoBanLevelCfg', level)) throw new Refusal('e_fail')
  changeAndTell(player, () => {
    player.role.partner = level
    updateStrength(player)
  })
  player.send(ProtoId.S_731, player.partner)
  escort(player)
}

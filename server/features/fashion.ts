// Clothes and weapons that are only for show, and that everybody sees.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import { tellAll } from '../world/attributes'
import type { Player } from '../world/Player'

declare module '../Role' {
  interface Role {
    /** Ids of `FashionCfg`. */
    fashions?: string[]
    /**
     * Missing until a piece of this kind is first put on or taken off, empty after taking off;
     * worn gives the client an empty string for both.
     */
    wornCloth?: string
    wornWeapon?: string
  }
}

const WEAR = 1
const WEAPON = 1

const worn = ({ role }: Player) => ({
  usedClothId: role.wornCloth ?? '',
  usedWeaponId: role.wornWeapon ?? '',
})

export default feature({
  prepare: ({ role }) => ({
    fashions: (role.fashions ?? []).map(strValue => ({ strValue, strValue2: '0' })),
  }),
  record: worn,
  appearance: worn,

  requests: {
    [ProtoId.C_754](player, { strValue: id, intValue: what }) {
      const { role } = player
      if (!role.fashions?.includes(id)) throw new Refusal('e_fail')
      // A type other than WEAPON, or a missing row, counts as clothing.
      const kind = row('FashionCfg', id)?.type === WEAPON ? 'wornWeapon' : 'wornCloth'
      // A number other than WEAR clears the slot of that kind, whichever owned fashion of it the
      // id names.
      role[kind] = what === WEAR ? id : ''
      const { usedClothId, usedWeaponId } = worn(player)
      // Both slots go out though one has changed, so the message holds the full look.
      tellAll(player, { [ATT.net_fashion_cloth]: usedClothId, [ATT.net_fashion_weapon]: usedWeaponId })
      return { strValue: usedClothId, strValue2: usedWeaponId }
    },
  },
})

/** Gives a fashion for good. */
export function giveFashion(player: Player, id: string): void {
  if (!row('FashionCfg', id)) throw new Refusal('e_fail')
  // The set keeps one entry when somebody gets the same fashion twice; the message goes out again
  // all the same.
  player.role.fashions = [...new Set([...(player.role.fashions ?? []), id])]
  // an end of 0 would take it away
  player.send(ProtoId.S_755, { strValue: id, strValue2: '-1' })
}

// Pets, and how they and partners go along with a player.
import { row } from '../../content/tables'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import { Companion, Pet } from '../world/Companion'
import { Partner } from '../world/Partner'
import type { Player } from '../world/Player'

declare module '../Role' {
  interface Role {
    /** The pet that follows: a row of `FashionPetCfg`. */
    pet?: string
  }
}

export default feature({
  prepare: ({ role }) => ({
    petList: role.pet ? [{ intValue: Number(role.pet), strValue: '-1' }] : [],
  }),
  record: ({ role }) => ({ usePetId: Number(role.pet ?? 0) }),

  arrived(player) {
    befriend(player)
    escort(player)
  },
  grew(player) {
    if (befriend(player)) escort(player)
  },
})

/** From this level on a fox goes with everybody, and fetches what lies about. */
const FOX = ['1', 8] as const

/** Puts beside a player who goes with it. */
export function escort(player: Player): void {
  for (const old of player.followers)
    if (old instanceof Companion) {
      player.followers.delete(old)
      old.region?.leave(old)
    }
  const { partner, pet } = player.role
  for (const one of [partner && new Partner(player), pet && new Pet(player, pet)])
    if (one) {
      player.followers.add(one)
      player.region?.put(one, player)
    }
}

function befriend({ role, isBot }: Player): boolean {
  const [fox, level] = FOX
  if (isBot || role.pet || role.lv < level) return false
  role.pet = fox
  return true
}

export function givePet(player: Player, id: string): void {
  if (!row('FashionPetCfg', id)) throw new Refusal('e_fail')
  player.role.pet = id
  escort(player)
}

// Luck, which oil brings: with more luck more of a character's blows do their full damage.
import { chanceAt, MOST_LUCK, RISKY, usualLuckAt } from '../../content/items/luck'
import { updateStrength } from '../base/growth/character'
import { notify } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** Points of luck: each raises the chance that a blow does its full damage. */
    luck?: number
  }
}

/** The result of a bottle of oil: by how much luck changes, and the message about it. `roll` is from 0 to 1. */
function resultAt(luck: number, roll: number): { change: number; text: string } {
  if (roll < chanceAt(luck)) return { change: 1, text: 'e_luck_more' }
  return luck >= RISKY ? { change: -1, text: 'e_luck_less' } : { change: 0, text: 'e_luck_same' }
}

export default feature({
  effects: {
    M_AddLucky(player) {
      const { role, game } = player
      const { luck = 0 } = role
      if (luck >= MOST_LUCK) throw new Refusal('e_luck_full')
      const { change, text } = resultAt(luck, game.settings.random())
      role.luck = luck + change
      notify(player, text, String(role.luck))
      updateStrength(player)
    },
  },
  *magics({ role: { luck = 0 } }) {
    if (luck) yield ['lucky', luck]
  },
  matures({ role, lv }) {
    role.luck = usualLuckAt(lv)
  },
})

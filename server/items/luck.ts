// Luck, which oil brings: with more luck more of a character's blows do their full damage.
import { chanceAt, MOST_LUCK, RISKY, usualLuckAt } from '../../content/items/luck'
import { updateStrength } from '../base/growth/character'
import { notify } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    luck?: number
  }
}

export default feature({
  effects: {
    M_AddLucky(player) {
      const { role, game } = player
      const { luck = 0 } = role
      if (luck >= MOST_LUCK) throw new Refusal('e_luck_full')
      const isBetter = game.settings.random() < chanceAt(luck)
      role.luck = luck + (isBetter ? 1 : luck >= RISKY ? -1 : 0)
      const text = isBetter ? 'e_luck_more' : luck >= RISKY ? 'e_luck_less' : 'e_luck_same'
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

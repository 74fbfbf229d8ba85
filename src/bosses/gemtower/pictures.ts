// Icons for the pictures of this feature (see `Pictures`).
import type { Look } from '../../engine/page/pictures'
import { BLUE, GOLD, type Pictures } from '../../ui/widgets/catalogue'

/** The sides of the dice: golden ones for choosing the points, and white ones for rolling. */
function sidesOfDice(): Record<string, Look> {
  const sides = [
    'dice-six-faces-one',
    'dice-six-faces-two',
    'dice-six-faces-three',
    'dice-six-faces-four',
    'dice-six-faces-five',
    'dice-six-faces-six',
  ]
  return Object.fromEntries(
    sides.flatMap((icon, i) => [
      [`baoshita_dian${i + 1}`, { icon, color: GOLD }] as const,
      [`baoshita_white_dian${i + 1}`, { icon, color: '#f4efe2' }] as const,
    ]),
  )
}

export default {
  names: {
    ...sidesOfDice(),
  },
  words: {
    baoshita: ['crystal-shrine', BLUE],
  },
} satisfies Pictures

import type { Look } from '../../engine/page/pictures'
import { GOLD, type Pictures, RED } from '../../ui/widgets/catalogue'

/** The number of stars from which on a divine piece is rare. */
const RARE = 7
/** The pictures for the stars of a divine piece: a sign, and a number next to it. */
function starsOfPieces(): Record<string, Look> {
  const stars = [1, 2, 3, 4, 5, 6, 7, 8, 9]
  return Object.fromEntries([
    ...stars.map(star => [`com_${star}`, { icon: 'round-star', color: star < RARE ? GOLD : RED }] as const),
    ...stars.map(star => [`font_lv${star}`, { text: String(star) }] as const),
  ])
}

export default {
  names: starsOfPieces(),
  words: {
    shenzhuang: ['breastplate', GOLD],
    shenzhu: ['thor-hammer', GOLD],
  },
} satisfies Pictures

// What each constellation (星宿) gives with its stars, and the price of the next star.
import { ENERGY_PER_PIECE, STARS } from '../cultivation/constellations'
import { CONSTELLATIONS, increaseFrom } from '../items/sets'
import { toAttributeColumns } from '../progression'
import { rows } from '../rows'
import constellations from '../tracks/constellations'

const levels = constellations.rows(level => level)
/** The material for the first star. */
const FIRST = 5

export default rows(
  'XingXiuUpLvCfg',
  { key: ({ type, lv }) => `${type}${String(lv).padStart(2, '0')}` },
  CONSTELLATIONS.flatMap((_, i) =>
    Array.from(Array(STARS + 1).keys(), lv => {
      // the plan is for all constellations, one after the other
      const starsBefore = i * STARS
      const pieces = levels[starsBefore + lv]?.price?.[0]?.[1] ?? FIRST
      return {
        type: i + 1,
        lv,
        starValue: lv < STARS ? pieces * ENERGY_PER_PIECE : 0,
        ...(lv
          ? toAttributeColumns(
              increaseFrom(constellations.gives(starsBefore), constellations.gives(starsBefore + lv)),
            )
          : { magic: [], magicPars: [] }),
      }
    }),
  ),
)

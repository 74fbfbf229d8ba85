import { STARS, WORTH } from '../cultivation/constellations'
import { beyond, dipper } from '../items/sets'
import { given } from '../progression'
import { rows } from '../rows'
import constellations from '../tracks/constellations'

const rungs = constellations.rows(rung => rung)
const FIRST = 5

/** What a constellation gives with its stars: what all of them come to then, but for those before it. */
export default rows(
  'XingXiuUpLvCfg',
  { key: ({ type, lv }) => `${type}${String(lv).padStart(2, '0')}` },
  dipper.flatMap((_, i) =>
    Array.from({ length: STARS + 1 }, (_, lv) => {
      const at = i * STARS
      const pieces = rungs[at + lv]?.price?.[0]?.[1] ?? FIRST
      return {
        type: i + 1,
        lv,
        starValue: lv < STARS ? pieces * WORTH : 0,
        ...(lv
          ? given(beyond(constellations.gives(at), constellations.gives(at + lv)))
          : { magic: [], magicPars: [] }),
      }
    }),
  ),
)

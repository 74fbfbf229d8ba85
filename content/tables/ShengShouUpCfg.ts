// The stars of the holy beasts (圣兽), with the price of the next one.
import { beasts } from '../cultivation/holyBeasts'
import { gearSets } from '../items/sets'
import { rows } from '../rows'
import holyBeast, { POINTS_PER_BEAD } from '../tracks/holyBeast'

/** Stars of a level. */
const STARS = 10
/** A beast can wear gear of the first tier at once, and of a higher one after this many more stars. */
const STARS_PER_TIER = 20

export default rows(
  'ShengShouUpCfg',
  { key: ['star'] },
  holyBeast.rows(({ level: star, gives, price, due }) => {
    const level = Math.max(1, Math.ceil(star / STARS))
    const next = beasts.find(({ from }) => from > star)
    return {
      star,
      level,
      // the first star, which has no price in the plan, costs one bead
      needcount: (price?.[0]?.[1] ?? 1) * POINTS_PER_BEAD,
      needLv: due,
      equipLevel: beasts.map(({ from }) =>
        star >= from
          ? Math.min(gearSets.holyBeasts.tiers.length, Math.floor((star - from) / STARS_PER_TIER) + 1)
          : 0,
      ),
      tips: next ? `${next.from}星时${next.name}来归` : '',
      ...gives,
    }
  }),
)

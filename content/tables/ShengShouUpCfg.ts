// The stars of the holy beasts (圣兽), with the price of the next one.
import { beasts } from '../cultivation/holyBeasts'
import { rows } from '../rows'
import holyBeast, { BEAD } from '../tracks/holyBeast'

/** Stars of a level. */
const STARS = 10

export default rows(
  'ShengShouUpCfg',
  { key: ['star'] },
  holyBeast.rows(({ level: star, gives, price, due }) => {
    const level = Math.max(1, Math.ceil(star / STARS))
    const next = beasts.find(({ from }) => from > star)
    return {
      star,
      level,
      needcount: (price?.[0]?.[1] ?? 1) * BEAD,
      needLv: due,
      equipLevel: beasts.map(({ from }) =>
        star >= from ? Math.min(4, Math.floor((star - from) / 20) + 1) : 0,
      ),
      tips: next ? `${next.from}星时${next.name}来归` : '',
      ...gives,
    }
  }),
)

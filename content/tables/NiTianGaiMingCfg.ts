// The palaces of fate (逆天改命) at each level, with the price and the chance of the next one.
import { levelsInTurn } from '../cultivation/turns'
import { rows } from '../rows'
import fate from '../tracks/fate'

const PLACES = 10
const LEVELS = 20
/** The day of the server on which a palace opens. The first five are open from the beginning. */
const dayOf = (pos: number): number => Math.max(0, (pos - 5) * 10)
const chanceAt = (lv: number): number => Math.round(Math.max(0.35, 1 - lv * 0.05) * 100) / 100

/** Every fifth level costs stones of heaven (补天神石) instead of coins. */
const STONE_LEVELS = 5
const STONES = 5

export default rows(
  'NiTianGaiMingCfg',
  { key: ['pos', 'lv'], references: { costItem: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  Array.from({ length: PLACES }, (_, i) => i + 1).flatMap(pos =>
    levelsInTurn(fate, { levels: LEVELS, count: PLACES, place: pos - 1 }).map(
      ({ level: lv, gives, coins, due, price }) => {
        const rate = chanceAt(lv)
        const [item, count] = price?.[0] ?? ['', 0]
        return {
          pos,
          lv,
          needLv: due,
          ...gives,
          ...(dayOf(pos) && { serverday: dayOf(pos) }),
          // a try costs less than a step is worth, since players need several tries
          ...(price && {
            ...((lv + 1) % STONE_LEVELS ? { costGold: Math.round(coins * rate) } : { costShenShi: STONES }),
            costItem: [item, Math.max(1, Math.round(count * rate))] as [string, number],
            rate,
          }),
        }
      },
    ),
  ),
)

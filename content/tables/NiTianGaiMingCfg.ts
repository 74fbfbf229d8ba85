import { levelsInTurn } from '../cultivation/turns'
import { rows } from '../rows'
import fate from '../tracks/fate'

const [PLACES, LEVELS] = [10, 20]
/** The later ones open one after the other, as a server grows older. */
const dayOf = (pos: number): number => Math.max(0, (pos - 5) * 10)
const chanceAt = (lv: number): number => Math.round(Math.max(0.35, 1 - lv * 0.05) * 100) / 100

/** Each fifth level takes stones of heaven, and no coins. */
const [FIFTH, STONES] = [5, 5]

export default rows(
  'NiTianGaiMingCfg',
  { key: ['pos', 'lv'], references: { costItem: { to: 'ItemCfg', ids: ([item]) => [item] } } },
  Array.from({ length: PLACES }, (_, i) => i + 1).flatMap(pos =>
    levelsInTurn(fate, { levels: LEVELS, of: PLACES, place: pos - 1 }).map(
      ({ level: lv, gives, coins, due, price }) => {
        const rate = chanceAt(lv)
        const [[item, count] = ['', 0]] = price ?? []
        return {
          pos,
          lv,
          needLv: due,
          ...gives,
          ...(dayOf(pos) && { serverday: dayOf(pos) }),
          // several tries together cost what a step is worth
          ...(price && {
            ...((lv + 1) % FIFTH ? { costGold: Math.round(coins * rate) } : { costShenShi: STONES }),
            costItem: [item, Math.max(1, Math.round(count * rate))] as [string, number],
            rate,
          }),
        }
      },
    ),
  ),
)

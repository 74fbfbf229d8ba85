import { giftsOf, priceOf, slotsOf, topOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

const ID = 'so_qianghua'
const TOP = topOf(ID)

/** The chance with which `stones` are just enough, as round as it can be. */
function rateFor(stones: number): number {
  for (const fine of [1, 10, 100, 1000]) {
    const rate = Math.ceil((100 * fine) / stones) / fine
    if (Math.ceil(100 / rate) === stones) return rate
  }
  return 100 / stones
}

/** The first level can't fail, and weapon and clothes take twice as much as the rest afterwards. */
const main = (level: number): number => (level ? 2 : 1)

export default rows(
  'StrenLvCfg',
  { references: { itemId1: 'ItemCfg' } },
  Array.from({ length: TOP + 1 }, (_, level) => {
    const { coins, pieces } = priceOf(ID, level + 1)
    return {
      id: level,
      ...(level < TOP && {
        itemId1: materialOf(ID),
        money1: coins * main(level),
        money2: coins,
        rate1: rateFor(pieces * main(level)),
        rate2: rateFor(pieces),
      }),
      ...(level && Object.fromEntries(slotsOf(ID).map(slot => [`part${slot}`, giftsOf(ID, slot, level)[1]]))),
    }
  }),
)

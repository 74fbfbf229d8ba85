// What each slot of equipment gives at each level of strengthening (强化), and the price of the next level.
import type { Row } from '../../src/config/tables'
import { attributesOfSlot, highestLevel, priceOf, slotsOf } from '../forging/slots'
import { materialOf } from '../materials'
import { rows } from '../rows'

const ID = 'so_qianghua'
const TOP = highestLevel(ID)

/** The chance in percent that each stone adds, so that `stones` reach 100 %. It has as few decimals as possible. */
function rateFor(stones: number): number {
  for (const precision of [1, 10, 100, 1000]) {
    const rate = Math.ceil((100 * precision) / stones) / precision
    if (Math.ceil(100 / rate) === stones) return rate
  }
  return 100 / stones
}

/** How much more weapon and clothes cost than other slots: nothing for the first level, then twice as much. */
const mainFactor = (level: number): number => (level ? 2 : 1)

export default rows(
  'StrenLvCfg',
  { references: { itemId1: 'ItemCfg' } },
  Array.from({ length: TOP + 1 }, (_, level): Row<'StrenLvCfg'> => {
    const { coins, pieces } = priceOf(ID, level + 1)
    return {
      id: level,
      ...(level < TOP && {
        itemId1: materialOf(ID),
        money1: coins * mainFactor(level),
        money2: coins,
        rate1: rateFor(pieces * mainFactor(level)),
        rate2: rateFor(pieces),
      }),
      ...(level &&
        Object.fromEntries(slotsOf(ID).map(slot => [`part${slot}`, attributesOfSlot(ID, slot, level)[1]]))),
    }
  }),
)

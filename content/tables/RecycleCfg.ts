// What players get for equipment that they recycle (回收).
import type { RecycleRow } from '../../src/core/tables'
import { GEAR_COINS_SHARE, gearPerMinute } from '../drops'
import { ITEM } from '../items/ids'
import { coins } from '../progression'
import { rows } from '../rows'
import equipment from './EquipCfg'

/** The `moneyType` of bound coins. */
export const BOUND_MONEY = 1
/** The kinds in the window, by the number of random attributes: ordinary, fine and bosses' pieces. */
const kinds = [1, 2, 4]

export default rows('RecycleCfg', { references: { id: 'EquipCfg' } }, [
  ...equipment.entries.map(([id, { needLv = 1, rolls = 0 }]): RecycleRow => {
    const price = coins(GEAR_COINS_SHARE / gearPerMinute(needLv), needLv)
    return {
      id,
      type: 0,
      recyleType: kinds[rolls] ?? 1,
      getMoney: Math.max(2, price) * (1 + 3 * rolls),
      moneyType: BOUND_MONEY,
      // bones for a fine piece, and a pill with experience for a boss's
      ...(rolls === 1 && { getRateItem: [[ITEM.bone, 10]] }),
      ...(rolls > 1 && { getItem: [[ITEM.insightPill, 1]] }),
    }
  }),
])

// The exchange of bells (冬铃) in the double festival.
import { findRow, table } from '../../../content/tables'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { EXCHANGE } from '../../../src/events/double/rules'
import { addCount, recordsOf } from '../../activities/records'
import { sell } from '../../base/goods/price'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'

/** The value of `moneyType` for coins. */
const COINS = 1
const { MONEY_ALL, GOLD_ALL } = COST_MONEY_TYPE

export default feature({
  pages: {
    [EXCHANGE]: {
      panel(player) {
        const { counts } = recordsOf(player, EXCHANGE)
        return { list: table('SDExchangeCfg').map(({ id }) => ({ id, count: counts[id] ?? 0 })) }
      },
      claim(player, part) {
        const offer = findRow('SDExchangeCfg', part)
        if (!offer) throw new Refusal('e_param')
        const { costItem: things, moneyType, money: coins = 0, item, count } = offer
        if ((recordsOf(player, EXCHANGE).counts[part] ?? 0) >= count) throw new Refusal('e_got')
        const kind = moneyType === COINS ? MONEY_ALL : GOLD_ALL
        sell(player, moneyType ? { things, coins, kind } : { things }, [item])
        addCount(player, EXCHANGE, part)
      },
    },
  },
})

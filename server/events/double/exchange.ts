// What the bells of the double festival are exchanged for.
import { row, table } from '../../../content/tables'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { EXCHANGE } from '../../../src/events/double/rules'
import { add, bookOf } from '../../activities/books'
import { sell } from '../../base/goods/price'
import { Refusal } from '../../base/Refusal'
import { feature } from '../../feature'

const { MONEY_ALL, GOLD_ALL } = COST_MONEY_TYPE

export default feature({
  pages: {
    [EXCHANGE]: {
      panel(player) {
        const { counts } = bookOf(player, EXCHANGE)
        return { list: table('SDExchangeCfg').map(({ id }) => ({ id, count: counts[id] ?? 0 })) }
      },
      claim(player, part) {
        const wish = row('SDExchangeCfg', part)
        if (!wish) throw new Refusal('e_param')
        const { costItem: things, moneyType, money: coins = 0, item, count } = wish
        if ((bookOf(player, EXCHANGE).counts[part] ?? 0) >= count) throw new Refusal('e_got')
        sell(
          player,
          moneyType ? { things, coins, kind: moneyType === 1 ? MONEY_ALL : GOLD_ALL } : { things },
          [item],
        )
        add(player, EXCHANGE, part)
      },
    },
  },
})

// Red packets that hold a recharge. They count as a recharge, but not as real money.
import { CHARMS_PER_YUAN } from '../../content/tables/RechargeCfg'
import { addCoins } from '../base/growth/character'
import { feature } from '../feature'
import { credit } from '../payment/totals'

export default feature({
  effects: {
    M_BindRecharge(player, yuan, count) {
      addCoins(player, 'bindGold', yuan * count * CHARMS_PER_YUAN)
      credit(player, yuan * count * 100, { withoutMoney: true })
    },
  },
})

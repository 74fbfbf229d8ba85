// Red packets with a recharge in them. It counts as one, but not as real money.
import { LINGFU } from '../../content/tables/RechargeCfg'
import { pay } from '../base/growth/character'
import { feature } from '../feature'
import { credit } from '../payment/totals'

export default feature({
  effects: {
    M_BindRecharge(player, yuan, count) {
      pay(player, 'bindGold', yuan * count * LINGFU)
      credit(player, yuan * count * 100, { withoutMoney: true })
    },
  },
})

// The rules of the market's stalls (摆摊): fee, rent and how long a stall stays.
import { params } from '../rows'
import { FEE, GOODS, RENT, STAYS } from '../social/market'

export default params('BaitanConstCfg', {
  /** The name that the window suggests for a new stall. */
  name: '小本经营',
  deductRate: FEE,
  delayTime: `${STAYS}小时`,
  rent: RENT,
  goods: GOODS,
})

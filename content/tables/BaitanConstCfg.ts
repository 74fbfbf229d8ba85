import { FEE, GOODS, RENT, STAYS } from '../market'
import { params } from '../rows'

export default params('BaitanConstCfg', {
  name: '小本经营',
  deductRate: FEE,
  delayTime: `${STAYS}小时`,
  rent: RENT,
  goods: GOODS,
})

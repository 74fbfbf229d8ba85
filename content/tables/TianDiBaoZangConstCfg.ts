import { prices, TOKEN } from '../events/hunts'
import { params } from '../rows'

export default params('TianDiBaoZangConstCfg', { costItem: TOKEN, costGold: prices.token })

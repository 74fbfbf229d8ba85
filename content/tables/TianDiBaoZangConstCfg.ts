// The price of a treasure hunt (天帝宝藏).
import { huntPrices, TREASURE_TOKEN } from '../events/hunts'
import { params } from '../rows'

export default params('TianDiBaoZangConstCfg', { costItem: TREASURE_TOKEN, costGold: huntPrices.token })

// The price of claiming red packets twice (双倍红包回收).
import { DOUBLE } from '../../src/forging/recycling/rules'
import { rows } from '../rows'
import { product } from './RechargeCfg'

export default rows('RechargeCfg', [product(DOUBLE.recharge, 'shuangbei', '双倍红包回收', 30)])

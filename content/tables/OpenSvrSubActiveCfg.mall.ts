// The sales of the supreme mall (至尊商城).
import { rows } from '../rows'
import { mall, sales } from '../shop/mall'

export default rows('OpenSvrSubActiveCfg', { key: ({ id }) => `${mall.id}_${id}` }, sales)

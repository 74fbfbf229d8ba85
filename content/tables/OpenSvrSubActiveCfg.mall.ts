import { mall, sales } from '../mall'
import { rows } from '../rows'

export default rows('OpenSvrSubActiveCfg', { key: ({ id }) => `${mall.id}_${id}` }, sales)

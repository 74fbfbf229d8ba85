// The bonuses for the total level of all mirrors (神魔宝鉴).
import { resonances } from '../cultivation/mirrors'
import { rows } from '../rows'

export default rows('BaoJianSultCfg', { key: ['sultLv'] }, resonances)

import { resonances } from '../cultivation/mirrors'
import { rows } from '../rows'

export default rows('BaoJianSultCfg', { key: ['sultLv'] }, resonances)

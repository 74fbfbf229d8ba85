// The offers of the supreme mall (至尊商城), which opens after each merge.
import { rows } from '../rows'
import { offers } from '../shop/mall'

export default rows(
  'HefuShangchengCfg',
  { key: ['heFuCount', 'itemId'], references: { itemId: 'ItemCfg', costItemId: 'ItemCfg' } },
  offers,
)

import { rows } from '../rows'
import { offers } from '../shop/mall'

export default rows(
  'HefuShangchengCfg',
  { key: ['heFuCount', 'itemId'], references: { itemId: 'ItemCfg', costItemId: 'ItemCfg' } },
  offers,
)

import { offers } from '../mall'
import { rows } from '../rows'

export default rows(
  'HefuShangchengCfg',
  { key: ['heFuCount', 'itemId'], points: { itemId: 'ItemCfg', costItemId: 'ItemCfg' } },
  offers,
)

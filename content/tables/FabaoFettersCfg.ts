import { rows } from '../rows'
import { fabao } from '../wings/kinds'
import { bonds } from '../wings/rows'

export default rows(
  'FabaoFettersCfg',
  { key: ['type', 'subtype', 'star'], points: { needItem: 'ItemCfg', skinlimit: 'FabaoSkinCfg' } },
  bonds(fabao),
)

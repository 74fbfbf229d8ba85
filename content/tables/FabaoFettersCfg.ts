// The bonds between fabao (法宝羁绊): what each member gives at each level.
import { fabao } from '../character/wings/kinds'
import { bondRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows(
  'FabaoFettersCfg',
  { key: ['type', 'subtype', 'star'], references: { needItem: 'ItemCfg', skinlimit: 'FabaoSkinCfg' } },
  bondRows(fabao),
)

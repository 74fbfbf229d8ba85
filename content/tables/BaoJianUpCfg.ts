// What each level of a mirror (神魔宝鉴) gives and costs.
import { mirrorRows } from '../cultivation/mirrors'
import { rows } from '../rows'

export default rows(
  'BaoJianUpCfg',
  { key: ['baojian_id', 'lv'], references: { baojian_id: 'BaoJianTypeCfg', needItem: 'ItemCfg' } },
  mirrorRows,
)

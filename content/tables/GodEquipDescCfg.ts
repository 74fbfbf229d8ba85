// What the materials of the workshops for divine gear (神装工坊) are good for.
import { materials } from '../forging/godly'
import { rows } from '../rows'

const descriptions = {
  [materials.blueprint.id]: '打造出普通的神装',
  [materials.secret.id]: '打造出的神装，星级与条目更佳',
  [materials.dust.id]: '提高鉴定的星级与条目',
  [materials.marrow.id]: '大幅提高鉴定的星级与条目',
}
const ids = Object.keys(descriptions)

export default rows(
  'GodEquipDescCfg',
  { key: (_row, i) => ids[i] ?? '' },
  Object.values(descriptions).map(desc => ({ desc })),
)

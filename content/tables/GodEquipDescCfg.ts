import { things } from '../forging/godly'
import { rows } from '../rows'

const words = {
  [things.blueprint.id]: '打造出普通的神装',
  [things.secret.id]: '打造出的神装，星级与条目更佳',
  [things.dust.id]: '提高鉴定的星级与条目',
  [things.marrow.id]: '大幅提高鉴定的星级与条目',
}
const ids = Object.keys(words)

export default rows(
  'GodEquipDescCfg',
  { key: (_row, i) => ids[i] ?? '' },
  Object.values(words).map(desc => ({ desc })),
)

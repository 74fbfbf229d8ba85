// The skins of fabao (法宝幻化).
import { fabao } from '../character/wings/kinds'
import { skinRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows(
  'FabaoSkinCfg',
  { references: { needItem: 'ItemCfg', skillId: 'FakeSkillCfg' } },
  skinRows(fabao),
)

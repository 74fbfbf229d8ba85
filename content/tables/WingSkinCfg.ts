// The skins of wings (翅膀幻化).
import { wing } from '../character/wings/kinds'
import { skinRows } from '../character/wings/rows'
import { rows } from '../rows'

export default rows(
  'WingSkinCfg',
  { references: { needItem: 'ItemCfg', skillId: 'FakeSkillCfg' } },
  skinRows(wing),
)

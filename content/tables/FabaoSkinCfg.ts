import { rows } from '../rows'
import { fabao } from '../wings/kinds'
import { skins } from '../wings/rows'

export default rows(
  'FabaoSkinCfg',
  { points: { needItem: 'ItemCfg', skillId: 'FakeSkillCfg' } },
  skins(fabao),
)

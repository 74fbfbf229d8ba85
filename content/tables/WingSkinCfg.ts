import { rows } from '../rows'
import { wing } from '../wings/kinds'
import { skins } from '../wings/rows'

export default rows('WingSkinCfg', { points: { needItem: 'ItemCfg', skillId: 'FakeSkillCfg' } }, skins(wing))

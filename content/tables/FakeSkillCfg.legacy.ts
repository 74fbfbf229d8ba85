import { demonic, divine, skillRows } from '../character/legacy'
import { gearSets } from '../items/sets'
import { rows } from '../rows'

export default rows('FakeSkillCfg', [
  ...skillRows(gearSets.legacy, divine),
  ...skillRows(gearSets.demons, demonic),
])

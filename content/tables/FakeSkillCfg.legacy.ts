import { demonic, divine, skillRows } from '../legacy'
import { rows } from '../rows'
import { gearSets } from '../sets'

export default rows('FakeSkillCfg', [
  ...skillRows(gearSets.legacy, divine),
  ...skillRows(gearSets.demons, demonic),
])

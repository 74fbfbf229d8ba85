// The skills of divine and demonic weapons (神兵, 魔兵). Players read about such skills, but never cast them.
import { demonic, divine, skillRows } from '../character/legacy'
import { gearSets } from '../items/sets'
import { rows } from '../rows'

export default rows('FakeSkillCfg', [
  ...skillRows(gearSets.legacy, divine),
  ...skillRows(gearSets.demons, demonic),
])

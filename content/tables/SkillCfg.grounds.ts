import { ActionType } from '../../src/world/figures/CritterConst'
import { calledId, grounds, tierOf } from '../grounds'
import { CALL } from '../grounds/ways'
import { rows } from '../rows'
import { at, wild } from '../skills'

// How each boss calls for help.
export default rows(
  'SkillCfg',
  { key: ['realId'], points: { summon: 'MonsterCfg' } },
  wild(
    grounds.map(ground => ({
      ...{
        id: CALL + tierOf(ground),
        looks: 12040,
        name: '呼唤',
        desc: `召来${ground.monsters[0]?.name}相助。`,
      },
      ...{ cd: 45_000, below: 0.6, summon: [[calledId(ground), 3]], ...at(8) },
      action: [ActionType.PREPARE, 600],
    })),
  ),
)

import { ActionType } from '../../src/world/figures/CritterConst'
import { at, wild } from '../combat/skills'
import { calledId, grounds, tierOf } from '../grounds'
import { CALL, GUARD } from '../grounds/ways'
import { rows } from '../rows'

// How each boss calls for help, or for guards who must fall before it can be hurt.
export default rows(
  'SkillCfg',
  { key: ['realId'], references: { summon: 'MonsterCfg' } },
  wild(
    grounds.flatMap(ground => {
      const help = ground.monsters[0]?.name
      const call = { looks: 12040, ...at(8), action: [ActionType.PREPARE, 600] as [number, number] }
      return [
        {
          ...call,
          id: CALL + tierOf(ground),
          name: '呼唤',
          desc: `召来${help}相助。`,
          cd: 45_000,
          below: 0.6,
          summon: [[calledId(ground), 3]] as [string, number][],
        },
        {
          ...call,
          id: GUARD + tierOf(ground),
          name: '护法',
          desc: `召来${help}护法，先将其击败。`,
          cd: 50_000,
          below: 0.75,
          summon: [[calledId(ground), 3]] as [string, number][],
          mainAttrScope: 'T1' as const,
          buff: ['GW_HuFa', 45_000] as [string, number],
        },
      ]
    }),
  ),
)

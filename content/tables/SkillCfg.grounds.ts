// The skills by which bosses call monsters for help (呼唤), or guards that must fall before the boss can be hurt (护法). They
// use them only while their share of life is `below` a value.
import { ActionType } from '../../src/world/figures/CritterConst'
import { firstLevels, onlyAtTarget } from '../combat/skills'
import { calledId, grounds, tierOf } from '../grounds'
import { CALL_SKILL, GUARD_SKILL } from '../grounds/ways'
import { rows } from '../rows'

export default rows(
  'SkillCfg',
  { key: ['realId'], references: { summon: 'MonsterCfg' } },
  firstLevels(
    grounds.flatMap(ground => {
      const help = ground.monsters[0]?.name
      const call = {
        effectsOfSkill: 12040,
        ...onlyAtTarget(8),
        action: [ActionType.PREPARE, 600] as [number, number],
      }
      return [
        {
          ...call,
          id: CALL_SKILL + tierOf(ground),
          name: '呼唤',
          desc: `召来${help}相助。`,
          cd: 45_000,
          below: 0.6,
          summon: [[calledId(ground), 3]] as [string, number][],
        },
        {
          ...call,
          id: GUARD_SKILL + tierOf(ground),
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

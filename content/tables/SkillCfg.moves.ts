// The moves of bosses (`content/grounds/moves.ts`) as skills, one for each move and element.
import { ActionType } from '../../src/world/figures/CritterConst'
import { firstLevels, onlyAtTarget, rushes, singleTarget } from '../combat/skills'
import { bossMoves } from '../grounds/moves'
import { rows } from '../rows'

export default rows(
  'SkillCfg',
  { key: ['realId'], references: { marks: { to: 'TrapCfg', ids: marks => marks.map(({ trap }) => trap) } } },
  firstLevels([
    ...bossMoves.map(({ id, element, move, areaId }) => ({
      id,
      effectsOfSkill: 10060,
      name: `${element.name}·${move.name}`,
      desc: move.desc,
      cd: move.cd,
      holds: move.holds,
      ...onlyAtTarget(move.reach),
      ...(move.pull && { ...singleTarget, pull: move.pull, beyond: 2 }),
      marks: move.marks.map(({ area, ...mark }) => ({ ...mark, trap: areaId(area) })),
      action: [ActionType.PREPARE, Math.min(move.holds, 1_500)] as [number, number],
    })),
    // the run at the end of a charge. It hurts nobody itself, since the marked ground does
    {
      id: 30510,
      effectsOfSkill: 10020,
      name: '冲锋',
      desc: '',
      ...onlyAtTarget(9),
      action: rushes(250),
    },
  ]),
)

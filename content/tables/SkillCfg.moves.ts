import { ActionType } from '../../src/world/figures/CritterConst'
import { at, target, wild } from '../combat/skills'
import { all } from '../grounds/moves'
import { rows } from '../rows'

export default rows(
  'SkillCfg',
  { key: ['realId'], references: { marks: { to: 'TrapCfg', ids: marks => marks.map(({ trap }) => trap) } } },
  wild([
    ...all.map(({ id, element, move, trapOf }) => ({
      id,
      looks: 10060,
      name: `${element.name}·${move.name}`,
      desc: move.desc,
      cd: move.cd,
      holds: move.holds,
      ...at(move.reach),
      ...(move.pull && { ...target, pull: move.pull, beyond: 2 }),
      marks: move.marks.map(({ as, ...mark }) => ({ ...mark, trap: trapOf(as) })),
      action: [ActionType.PREPARE, Math.min(move.holds, 1_500)] as [number, number],
    })),
    // the end of a charge: nobody is hurt by it that the marked ground has spared
    { id: 30510, looks: 10020, name: '冲锋', desc: '', ...at(9), action: [ActionType.RUN, 250, 0, -1, 1] },
  ]),
)

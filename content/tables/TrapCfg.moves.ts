import type { ScopePars } from '../../src/combat/tables'
import { EFFECT_TYPE } from '../../src/world/figures/EffectConst'
import { all } from '../grounds/moves'
import { rows } from '../rows'

export default rows(
  'TrapCfg',
  { points: { buff: { to: 'BuffCfg', ids: ([id]) => [id] }, rush: 'SkillCfg' } },
  all.flatMap(({ element, move, trapOf }) =>
    Object.entries(move.traps).map(
      ([
        as,
        {
          shape: [shape, length, width = length],
          warns,
          ...trap
        },
      ]) => {
        const { every = 1_000, times = 1 } = trap
        return {
          id: trapOf(as),
          disType: 1 as const,
          first: warns,
          every,
          times,
          mainAttrScopePars: [[], [shape], [length, width], [1], [20, 0]] satisfies ScopePars,
          effectTime: warns + every * (times - 1),
          // a mark has no other outline than its own, or one would run from ground that is safe
          ...(shape === 'yx' && times > 1 && { bottomEffectLoop: element.stays }),
          topDeathEffect: [[EFFECT_TYPE.Map_Pos, element.burst]] as [number, number][],
          // who is hit by one of many must be able to run from the next
          ...(move.marks.length === 1 && element.buff && { buff: element.buff }),
          ...trap,
        }
      },
    ),
  ),
)

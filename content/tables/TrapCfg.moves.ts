// The marked ground of bosses' moves (`content/grounds/moves.ts`).
import type { ScopePars, SkillEffectPars } from '../../src/combat/tables'
import { EFFECT_TYPE } from '../../src/world/figures/EffectConst'
import { all } from '../grounds/moves'
import { rows } from '../rows'

/** The width in cells of the effect when the ground bursts. */
const BURST = 3
/**
 * The effect of a burst: a row of effects on long ground, a single one otherwise. Narrow ground also gets a single one,
 * because the effect would reach over its sides, where players are safe.
 */
const burstEffect = (burst: number, length: number, width: number): SkillEffectPars =>
  length > BURST && width >= BURST
    ? [EFFECT_TYPE.Map_Line, burst, 0, 0, Math.ceil(length / BURST), BURST]
    : [EFFECT_TYPE.Map_Pos, burst]

export default rows(
  'TrapCfg',
  { references: { buff: { to: 'BuffCfg', ids: ([id]) => [id] }, rush: 'SkillCfg' } },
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
          // only round ground burns: the effect would reach over the outline of other shapes
          ...(shape === 'yx' && times > 1 && { bottomEffectLoop: element.stays }),
          topDeathEffect: [burstEffect(element.burst, shape === 'jx' ? length : 1, width)],
          // moves with several marks give no buff, so that a player who is hit can still run from the next mark
          ...(move.marks.length === 1 && element.buff && { buff: element.buff }),
          ...trap,
        }
      },
    ),
  ),
)

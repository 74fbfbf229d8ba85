// The marked ground of bosses' moves (`content/grounds/moves.ts`).
import type { ScopePars, SkillEffectPars } from '../../src/combat/tables'
import { EFFECT_TYPE } from '../../src/world/figures/EffectConst'
import { bossMoves } from '../grounds/moves'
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
  bossMoves.flatMap(({ element, move, areaId }) =>
    Object.entries(move.areas).map(([area, { shape, warning, ...columns }]) => {
      // a "yx" is a square, a "jx" a rectangle; `ScopePars` has all forms
      const [form, length, width = length] = shape
      const { every = 1_000, times = 1 } = columns
      return {
        id: areaId(area),
        disType: 1 as const,
        first: warning,
        every,
        times,
        // at most 20 players, the nearest first
        mainAttrScopePars: [[], [form], [length, width], [1], [20, 0]] satisfies ScopePars,
        effectTime: warning + every * (times - 1),
        // only squares burn: on other shapes the effect would reach over the outline
        ...(form === 'yx' && times > 1 && { bottomEffectLoop: element.burning }),
        topDeathEffect: [burstEffect(element.burst, form === 'jx' ? length : 1, width)],
        // moves with several marks give no buff, so that a player who is hit can still run from the next mark
        ...(move.marks.length === 1 && element.buff && { buff: element.buff }),
        ...columns,
      }
    }),
  ),
)

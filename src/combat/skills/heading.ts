// Turns the effects of skills towards their target.
import { BinManager } from '../../world/figures/BinManager'
import { ModelType } from '../../world/figures/CritterConst'
import { CritterUtils } from '../../world/figures/CritterUtils'
import type { EffectComp } from '../../world/figures/EffectComp'

/** Height of a figure's chest above its feet, in pixels. */
export const CHEST = 50

/**
 * Rotates an effect towards a point that is `right` and `up` pixels away. Effects are drawn facing right, and are
 * mirrored when they face left so that they aren't upside down. Returns false if the effect doesn't turn.
 */
export function turnTowards(effect: EffectComp, right: number, up: number): boolean {
  if (!BinManager.getInstance().getModel(ModelType.Effect, effect.effectId)?.turns) return false
  effect.node.angle = (Math.atan2(up, right) * 180) / Math.PI
  effect.node.setScale(1, right < 0 ? -1 : 1)
  return true
}

/** Rotates an effect towards one of the eight directions of the map. Returns false if the effect doesn't turn. */
export function turnToDirection(effect: EffectComp, dir: number): boolean {
  const step = CritterUtils.g_cell_step[dir] ?? { x: 1, y: 0 }
  const from = CritterUtils.logicPos2PixesPos(0, 0)
  const to = CritterUtils.logicPos2PixesPos(step.x, step.y)
  return turnTowards(effect, to.x - from.x, to.y - from.y)
}

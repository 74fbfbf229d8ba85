import { BinManager } from '../../world/figures/BinManager'
import { ModelType } from '../../world/figures/CritterConst'
import { CritterUtils } from '../../world/figures/CritterUtils'
import type { EffectComp } from '../../world/figures/EffectComp'

/** Above the feet, in pixels. */
export const CHEST = 50

/** Turns an effect that is drawn heading to the right; one that goes to the left is not seen upside down. */
export function head(effect: EffectComp, right: number, up: number): boolean {
  if (!BinManager.getInstance().getModel(ModelType.Effect, effect.effectId)?.turns) return false
  effect.node.angle = (Math.atan2(up, right) * 180) / Math.PI
  effect.node.setScale(1, right < 0 ? -1 : 1)
  return true
}

/** Towards one of the eight directions, as they lie on the screen. */
export function headBy(effect: EffectComp, dir: number): boolean {
  const [from, to] = [{ x: 0, y: 0 }, CritterUtils.g_cell_step[dir] ?? { x: 1, y: 0 }].map(({ x, y }) =>
    CritterUtils.logicPos2PixesPos(x, y),
  )
  return from !== undefined && to !== undefined && head(effect, to.x - from.x, to.y - from.y)
}

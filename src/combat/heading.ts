import { BinManager } from '../world/BinManager'
import { ModelType } from '../world/CritterConst'
import { CritterUtils } from '../world/CritterUtils'
import type { EffectComp } from '../world/EffectComp'

/** Turns an effect that is drawn heading to the right; one that goes to the left is not seen upside down. */
export function head(effect: EffectComp, effectId: number, right: number, up: number): void {
  if (!BinManager.getInstance().getModel(ModelType.Effect, effectId)?.turns) return
  effect.node.angle = (Math.atan2(up, right) * 180) / Math.PI
  effect.node.setScale(1, right < 0 ? -1 : 1)
}

/** Towards one of the eight directions, as they lie on the screen. */
export function headBy(effect: EffectComp, effectId: number, dir: number): void {
  const [from, to] = [{ x: 0, y: 0 }, CritterUtils.g_cell_step[dir] ?? { x: 1, y: 0 }].map(({ x, y }) =>
    CritterUtils.logicPos2PixesPos(x, y),
  )
  if (from && to) head(effect, effectId, to.x - from.x, to.y - from.y)
}

import { ATT } from '../../config/ATT'
import { UserConst } from '../../config/UserConst'
import { GameUtils } from '../../core/GameUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Node } from '../../engine/Node'
import { CritterBody } from './CritterBody'
import { CritterType } from './CritterConst'
import { EffectComp } from './EffectComp'
import { FabaoComp } from './FabaoComp'

/** Effects of the fabao have the numbers of their looks and 100. */
const FABAO = 100

const isOff = (key: string): boolean => UserConfigManager.getConfigVal(key, 0) === 0

/** What plays on an entity and about it: named effects, the floating fabao, the halo, the mark under a boss. */
export abstract class CritterEffects extends CritterBody {
  readonly effectComps = new Map<string, EffectComp>()
  #isHidden = false
  fabaoNode: Node | null = null
  fabaoComp: FabaoComp | null = null
  fabaoEffect: EffectComp | null = null
  footEffect: EffectComp | null = null

  // ---- effects by name ----

  /** Below 100 it lies under the body, above over it. Without a count it plays until it is removed. */
  addEffect(name: string, effectId: number, zIndex = 1, playCount = 0, renderTime = 0, dir = 0): EffectComp {
    return this.#play(this.node, name, effectId, zIndex, playCount, renderTime, dir)
  }
  /** Moves with the body and takes part in its order. */
  addBodyEffect(
    name: string,
    effectId: number,
    zIndex = 1,
    playCount = 0,
    renderTime = 0,
    dir = 0,
  ): EffectComp {
    return this.#play(this.bodyNode, name, effectId, Math.max(1, zIndex), playCount, renderTime, dir)
  }

  #play(
    parent: Node,
    name: string,
    effectId: number,
    zIndex: number,
    playCount: number,
    renderTime: number,
    dir: number,
  ): EffectComp {
    const id = Number(effectId)
    const running = this.effectComps.get(name)
    if (running && running.effectId !== id) this.removeEffect(name)
    else if (running && !running.isEnd() && playCount > 0) {
      running.addPlayCount(playCount)
      return running
    }
    const effect = this.effectComps.get(name) ?? EffectComp.create(parent)
    this.effectComps.set(name, effect)
    effect.setName(name)
    effect.node.zIndex = zIndex
    effect.node.active = zIndex >= 0 || !this.#isHidden
    effect.play(id, renderTime, playCount, dir, ended => {
      if (this.effectComps.get(name) === ended) this.removeEffect(name)
    })
    parent.sortChildren()
    return effect
  }

  removeEffect(name: string): void {
    this.effectComps.get(name)?.dispose()
    this.effectComps.delete(name)
  }

  /** Halos and soul rings, which lie on the ground, go with the body; what strikes a figure is seen all the same. */
  protected hideGround(hide: boolean): void {
    if (hide === this.#isHidden) return
    this.#isHidden = hide
    for (const { node } of this.effectComps.values()) if (node.zIndex < 0) node.active = !hide
  }

  protected playEffects(dt: number): void {
    this.fabaoEffect?.onFrame(dt)
    this.footEffect?.onFrame(dt)
    if (this.effectComps.size) for (const effect of this.effectComps.values()) effect.onFrame(dt)
  }

  // ---- what one wears about oneself ----

  /** Only players have one; its node is made for those who show it. */
  updateFabao(): void {
    if (this.type !== CritterType.SELF && this.type !== CritterType.PLAYER) return
    const look = this._critterData.getNumber(ATT.net_fabao_res)
    const isWanted =
      this.type === CritterType.SELF
        ? isOff(UserConst.shieldSelfEffect)
        : isOff(UserConst.blockFabao) && look > 0
    if (!isWanted || GameUtils.isFireMap()) {
      if (this.fabaoNode) this.fabaoNode.active = false
      this.#removeFabao()
      return
    }
    this.fabaoNode ??= this.bodyNode.addChild(new Node('fabaoNode'))
    this.fabaoNode.active = true
    this.fabaoComp ??= this.fabaoNode.addComponent(FabaoComp)
    this.fabaoEffect ??= EffectComp.create(this.fabaoNode)
    this.fabaoEffect.node.setPosition(0, 120)
    this.fabaoEffect.play(look + FABAO)
    this.fabaoComp.startRun(100, 60, { x: 0, y: 0 }, 999, 0)
  }
  #removeFabao(): void {
    this.fabaoEffect?.dispose()
    this.fabaoEffect = null
  }

  updateGuangHuan(): void {
    const look = this._critterData.getNumber(ATT.net_guanghuan_res)
    const isWanted = UserConfigManager.getConfigVal(UserConst.shieldGuanHuan, 0) !== 1
    if (isWanted && look > 0 && !GameUtils.isFireMap()) this.addEffect('guanghuaneffect', look, -10)
    else this.removeEffect('guanghuaneffect')
  }

  updateFootEffect(): void {
    const look = this._critterData.getNumber(ATT.net_boss_foot_effect)
    if (look <= 0) return
    this.footEffect ??= EffectComp.create(this.bodyNode)
    this.footEffect.play(look)
    this.bodyNode.sortChildren()
  }

  override dispose(): void {
    super.dispose()
    for (const name of this.effectComps.keys()) this.removeEffect(name)
    this.#removeFabao()
    this.footEffect?.dispose()
    this.footEffect = null
  }
}

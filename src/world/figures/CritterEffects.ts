import { ATT } from '../../config/ATT'
import { UserConst } from '../../config/UserConst'
import { GameUtils } from '../../core/GameUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Node } from '../../engine/Node'
import { CritterBody } from './CritterBody'
import { CritterType } from './CritterConst'
import { EffectComp } from './EffectComp'
import { FabaoComp } from './FabaoComp'

/** The difference between the id of a fabao's effect and that of its look. */
const FABAO = 100

/** How far above a figure's feet the fabao floats, in pixels. */
const FABAO_HEIGHT = 120
/** The depth of the halo, below the body. */
const HALO_Z = -10

/** Whether one of the settings that hide something is off. */
const isOff = (key: string): boolean => UserConfigManager.getConfigVal(key, 0) === 0

/** The effects on a figure: named ones, the floating treasure (fabao), the halo, and the mark under a boss. */
export abstract class CritterEffects extends CritterBody {
  readonly effectComps = new Map<string, EffectComp>()
  #isGroundHidden = false
  fabaoNode: Node | null = null
  fabaoComp: FabaoComp | null = null
  fabaoEffect: EffectComp | null = null
  footEffect: EffectComp | null = null

  // ---- effects by name ----

  /**
   * Plays an effect, above a `zIndex` of 100 in front of the body, else behind it. A `playCount` of 0 is endless;
   * `renderTime` is the duration of one play in ms, or 0 for the effect's own.
   */
  addEffect(name: string, effectId: number, zIndex = 1, playCount = 0, renderTime = 0, dir = 0): EffectComp {
    return this.#play(this.node, name, effectId, zIndex, playCount, renderTime, dir)
  }
  /** Plays an effect that moves with the body and is sorted among its layers, always above the shadow. */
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
    effect.node.active = !this.#isGroundHidden || zIndex >= 0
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

  /**
   * Hides effects on the ground, such as halos and soul rings, together with the body. These have a negative `zIndex`;
   * the others, such as hits, stay visible.
   */
  protected hideGround(hide: boolean): void {
    if (hide === this.#isGroundHidden) return
    this.#isGroundHidden = hide
    for (const { node } of this.effectComps.values()) if (node.zIndex < 0) node.active = !hide
  }

  protected playEffects(dt: number): void {
    this.fabaoEffect?.onFrame(dt)
    this.footEffect?.onFrame(dt)
    if (this.effectComps.size) for (const effect of this.effectComps.values()) effect.onFrame(dt)
  }

  // ---- effects by attributes ----

  /** Shows or hides the floating treasure, which only players have. */
  updateFabao(): void {
    if (this.type !== CritterType.SELF && this.type !== CritterType.PLAYER) return
    const look = this._critterData.getNumber(ATT.net_fabao_res)
    // without a look the player still has the effect of look 0, and other players have none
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
    this.fabaoEffect.node.setPosition(0, FABAO_HEIGHT)
    this.fabaoEffect.play(look + FABAO)
    this.fabaoComp.startRun({ width: 100, height: 60, front: 999, back: 0 })
  }
  #removeFabao(): void {
    this.fabaoEffect?.dispose()
    this.fabaoEffect = null
  }

  /** Shows or hides the halo (光环). */
  updateGuangHuan(): void {
    const look = this._critterData.getNumber(ATT.net_guanghuan_res)
    if (isOff(UserConst.shieldGuanHuan) && look > 0 && !GameUtils.isFireMap())
      this.addEffect('guanghuaneffect', look, HALO_Z)
    else this.removeEffect('guanghuaneffect')
  }

  /** Shows the effect that marks a boss at its feet. */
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

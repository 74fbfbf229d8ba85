import { SelfControl } from '../../combat/auto/SelfControl'
import { NEVER } from '../../combat/skills/targets'
import { ATT } from '../../config/ATT'
import { PK_RELATION } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import type { Node } from '../../engine/Node'
import { onTouch, type Touch, type TouchKind } from '../../engine/touch'
import { tween } from '../../engine/tween'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { Critter } from '../../world/figures/Critter'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'

type Kind = CritterType.MONSTER | CritterType.PLAYER

/** Seconds that the ring round a button takes. */
const RING = 0.6

const candidates = (kind: Kind): Critter[] =>
  CritterManager.instance.getNearCritters(
    critter =>
      critter.type === kind &&
      !critter.isDead() &&
      critter.getData().getNumber(ATT.attr_yinshen) === 0 &&
      !critter.getData().getBoolen(ATT.net_not_selected),
  )

const hasEnemy = (kind: Kind): boolean =>
  candidates(kind).some(c => c.getData().getNumber(ATT.net_pk_relation) === PK_RELATION.ENEMY)

/** One after the other, the nearest first, before anybody comes again. */
export function selectCritter(kind: Kind): void {
  const { self } = GameAPI
  if (!self) return
  const { x, y } = self.getLogicPos()
  const distance = (c: Critter) => Math.hypot(c.logicX - x, c.logicY - y)
  const times = (c: Critter) => c.getData().getNumber(ATT.net_selected_step)
  const [next] = candidates(kind)
    .filter(c => times(c) < NEVER)
    .sort((a, b) => times(a) - times(b) || distance(a) - distance(b))
  if (!next) return
  next.getData().setValue(ATT.net_selected_step, times(next) + 1)
  SelfControl.getInstance().stopAutoMove()
  SelfControl.getInstance().choose(next)
}

/** A tap, or a swipe towards it, chooses the next monster on the left or the next player on the right. */
export class TargetButtons extends ComponentBase {
  static override readonly className: string = 'TargetButtons'

  readonly btn_monster = this.child('btn_monster')
  readonly btn_player = this.child('btn_player')
  isMove = false

  override onLoad(): void {
    super.onLoad()
    const hear = (kind: TouchKind, handler: (touch: Touch) => void, options?: { capture: boolean }) =>
      this.own(onTouch(this.node, kind, handler, options))
    hear('touch-start', () => {
      this.isMove = false
    })
    hear('touch-move', touch => {
      if (touch.moved) this.isMove = true
    })
    hear('touch-end', touch => this.#end(touch), { capture: true })
    hear('touch-cancel', touch => this.#end(touch))
    const tap = (kind: Kind) => () => this.isMove || this.#choose(kind)
    this.own(onTouch(this.btn_monster, 'click', tap(CritterType.MONSTER)))
    this.own(onTouch(this.btn_player, 'click', tap(CritterType.PLAYER)))
  }

  #end(touch: Touch): void {
    if (this.isMove && touch.x !== touch.startX)
      this.#choose(touch.x < touch.startX ? CritterType.MONSTER : CritterType.PLAYER)
  }

  #choose(kind: Kind): void {
    const buttons = [this.btn_monster, this.btn_player] as const
    const [button, other] = kind === CritterType.MONSTER ? buttons : [buttons[1], buttons[0]]
    if (!hasEnemy(kind)) this.#playRing(button, other)
    button.scale = 1
    tween(button).tag(this.uid).to(0.05, { scale: 1.2 }).to(0.1, { scale: 1 }).start()
    selectCritter(kind)
  }

  /** Nobody to fight is near. */
  #playRing(button: Node, other: Node): void {
    const [ring, otherRing] = [button.find('ring'), other.find('ring')]
    if (!ring || otherRing?.active) return
    ring.active = true
    tween(ring)
      .tag(this.uid)
      .delay(RING)
      .call(() => {
        ring.active = false
      })
      .start()
  }
}

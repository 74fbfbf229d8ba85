import { SelfControl } from '../../combat/auto/SelfControl'
import { SKIPPED } from '../../combat/skills/targets'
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

/** Seconds for which the ring around a button is visible. */
const RING = 0.6

/** The figures of a type that can be selected. */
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

/** Selects the next figure of a type: the one that was selected least often, and among these the nearest. */
export function selectCritter(kind: Kind): void {
  const { self } = GameAPI
  if (!self) return
  const { x, y } = self.getLogicPos()
  const distance = (c: Critter) => Math.hypot(c.logicX - x, c.logicY - y)
  const timesSelected = (c: Critter) => c.getData().getNumber(ATT.net_selected_step)
  const [next] = candidates(kind)
    .filter(c => timesSelected(c) < SKIPPED)
    .sort((a, b) => timesSelected(a) - timesSelected(b) || distance(a) - distance(b))
  if (!next) return
  next.getData().setValue(ATT.net_selected_step, timesSelected(next) + 1)
  SelfControl.getInstance().stopAutoMove()
  SelfControl.getInstance().choose(next)
}

/** Buttons that select the next monster (left) or the next player (right), by a tap or by a swipe in that direction. */
export class TargetButtons extends ComponentBase {
  static override readonly className: string = 'TargetButtons'

  readonly btn_monster = this.child('btn_monster')
  readonly btn_player = this.child('btn_player')
  /** Whether the finger has moved too far for a tap. */
  isMove = false

  override onLoad(): void {
    super.onLoad()
    const listen = (kind: TouchKind, handler: (touch: Touch) => void, options?: { capture: boolean }) =>
      this.own(onTouch(this.node, kind, handler, options))
    listen('touch-start', () => {
      this.isMove = false
    })
    listen('touch-move', touch => {
      if (touch.moved) this.isMove = true
    })
    // heard before the buttons inside the area, so that none of them can stop it
    listen('touch-end', touch => this.#end(touch), { capture: true })
    listen('touch-cancel', touch => this.#end(touch))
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

  /** Shows a ring around the button, because no enemy is near. There is only one ring at a time. */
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

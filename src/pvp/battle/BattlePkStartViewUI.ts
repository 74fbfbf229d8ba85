import { TimeManager } from '../../core/TimeManager'
import type { Node } from '../../engine/Node'
import { type Tween, tween } from '../../engine/tween'
import { UIPanel } from '../../ui/panels/UIPanel'

/** Seconds until it closes itself. */
const SHOWN_SECONDS = 5

/** The countdown before a fight: three, two, one, start. */
export default class BattlePkStartView extends UIPanel {
  static override readonly className: string = 'BattlePkStartView'

  readonly numbers = ['three', 'two', 'one', 'start'].map(name => this.child(name))
  #tweens: Tween<Node>[] = []
  #timer = 0

  override refresh(): void {
    this.#stop()
    for (const [i, number] of this.numbers.entries()) {
      number.active = i === 0
      number.scale = 1
      const next = this.numbers[i + 1]
      // each number is shown for a second
      if (next)
        this.#tweens.push(
          tween(number)
            .delay(i)
            .to(0.7, { scale: 1.4 })
            .to(0.3, { scale: 0.6 })
            .call(() => {
              number.active = false
              next.active = true
            })
            .start(),
        )
    }
    this.#timer = TimeManager.doOnce(() => this.closeSelf(), SHOWN_SECONDS)
  }
  /** There is nothing to update: the countdown lasts only for a moment. */
  override draw(): void {}
  override preClose(): void {
    this.#stop()
  }

  #stop(): void {
    for (const running of this.#tweens) running.stop()
    this.#tweens = []
    TimeManager.clearTimer(this.#timer)
  }
}

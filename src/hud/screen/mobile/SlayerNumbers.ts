import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { TimeManager } from '../../../core/TimeManager'
import { FlyNumComp, Hurt_Font } from '../../../ui/notices/FlyNumComp'
import { ComponentBase } from '../../../ui/panels/UIBase'

interface Gain {
  /** The character that stands for the attribute in the font. */
  fontName: string
  value: string | number
  /** How many times it has been gained, and how many times it can be. */
  count: number
  totalcount: number
}
declare module '../../../core/events' {
  interface Events {
    /** The player has gained an attribute by killing monsters. */
    FLY_TULONG: [gain: Gain]
  }
}

/** Seconds between two numbers. */
const PACE = 0.5
/** Ms before a number begins to rise. */
const DELAY_MS = 100

/** Shows the attributes that the player gains by killing monsters, one number after the other. */
export class SlayerNumbers extends ComponentBase {
  static override readonly className: string = 'SlayerNumbers'

  readonly #waiting: Gain[] = []
  /** The timer of the next number; -1 if none waits. */
  #timer = -1

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.FLY_TULONG, gain => {
      this.#waiting.push(gain)
      this.#next()
    })
    this.own(() => TimeManager.clearTimer(this.#timer))
  }

  #next(): void {
    const gain = this.#timer === -1 ? this.#waiting.shift() : undefined
    if (!gain) return
    this.#timer = TimeManager.doOnce(() => {
      this.#timer = -1
      const { fontName, value, count, totalcount } = gain
      // the font draws "k" as 屠龙 and "_" as a slash
      const text = `${fontName}+${value}k${count}_${totalcount}`
      FlyNumComp.playText({ node: this.node }, Hurt_Font.tulong, text, DELAY_MS)
      this.#next()
    }, PACE)
  }
}

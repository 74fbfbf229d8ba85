import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { mapManager } from '../../needs/mapManager'

/** Seconds without a blow or a window after which the player has eyes for something else. */
const QUIET = 5
/** Seconds from one of them to the next. */
const APART = 180
const BEAT = 1

interface Screen {
  readonly isBusy: boolean
  showPanel(panelId: string, openPars?: unknown): void
}

/**
 * Windows that nobody has asked for. One after the other, and minutes apart, they wait until the player is where nobody
 * fights, is in no instance and looks at no other window.
 */
export class Offers {
  readonly #waiting = new Map<string, unknown>()
  readonly #screen: Screen
  #timer = 0
  #stirred = 0
  #shown = Number.NEGATIVE_INFINITY

  constructor(screen: Screen) {
    this.#screen = screen
  }

  has(panelId: string): boolean {
    return this.#waiting.has(panelId)
  }
  add(panelId: string, openPars: unknown): void {
    this.#waiting.set(panelId, openPars)
    this.#timer ||= TimeManager.doLoop(() => this.#look(), BEAT)
    this.#look()
  }
  drop(panelId: string): void {
    this.#waiting.delete(panelId)
    if (!this.#waiting.size) this.clear()
  }
  clear(): void {
    this.#waiting.clear()
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
  }

  /** Somebody was hit; or the player has just come, and doesn't know yet where he is. */
  stir(): void {
    this.#stirred = ServerTimeUtils.clientTime
  }

  #look(): void {
    const [next] = this.#waiting
    if (this.#screen.isBusy || !isFree()) this.stir()
    const now = ServerTimeUtils.clientTime
    if (!next || now - this.#stirred < QUIET * 1000 || now - this.#shown < APART * 1000) return
    this.#shown = now
    this.drop(next[0])
    this.#screen.showPanel(...next)
  }
}

function isFree(): boolean {
  const { self, selfData } = GameAPI
  return self?.isDead() === false && !selfData?.isAutoFighting && !mapManager.isFuBen() && mapManager.isSafe()
}

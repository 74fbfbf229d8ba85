import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import type { Disposer } from '../../engine/Emitter'
import { keys } from '../../engine/keys'
import { pointer } from '../../engine/touch'
import { mapManager } from '../../needs/mapManager'
import { PANEL_ID } from './PANEL_ID'

/** Seconds without a blow, a window or a press after which the player has eyes for something else. */
const QUIET = 5
/** Seconds from one of them to the next. */
const APART = 180
const BEAT = 1

interface Offer {
  panelId: string
  openPars: unknown
  /**
   * What is news has no time to lose: it comes between the others, in the wild and at events, while one hunts by oneself, and
   * beside what one has just found; but only while this is true.
   */
  isNews: (() => boolean) | undefined
}

interface Screen {
  readonly isBusy: boolean
  isOpened(panelId: string): boolean
  isAtHand(panelId: string): boolean
  showPanel(panelId: string, openPars?: unknown): void
  closePanel(panelId: string): void
}

/**
 * Windows that nobody has asked for. They come one after the other, minutes apart, and wait until the player is on safe
 * ground, in no fight and no instance, looks at no other window and has touched nothing for a while. News wait for less.
 */
export class Offers {
  #waiting: Offer[] = []
  readonly #screen: Screen
  #ends: Disposer[] = []
  #timer = 0
  #pressed = 0
  #stirred = 0
  #shown = Number.NEGATIVE_INFINITY
  /** The latest; the next one doesn't lie beside it. */
  #last: Offer | undefined

  constructor(screen: Screen) {
    this.#screen = screen
  }

  has(panelId: string): boolean {
    return this.#waiting.some(offer => offer.panelId === panelId)
  }
  /** The newest of a window counts, but each piece of news is told. */
  add(panelId: string, openPars: unknown, isNews?: () => boolean): void {
    const isOld = (offer: Offer) => offer.panelId === panelId && (!isNews || offer.openPars === openPars)
    this.#waiting = [...this.#waiting.filter(offer => !isOld(offer)), { panelId, openPars, isNews }]
    if (!this.#timer) {
      this.#timer = TimeManager.doLoop(() => this.#look(), BEAT)
      // what was pressed before isn't known: it may have been this moment
      this.press()
      this.#ends = [pointer.onDown(() => this.press()), keys.on('down', () => this.press())]
    }
    this.#look()
  }
  /** The panel that has come without having been asked for. */
  get shown(): string | undefined {
    return this.#last?.panelId
  }
  /** What has come lies over something else: it goes, and comes again in its turn. News stay. */
  takeBack(): void {
    if (!this.#last || this.#last.isNews) return
    const { panelId, openPars } = this.#last
    this.#screen.closePanel(panelId)
    this.add(panelId, openPars)
  }
  drop(panelId: string): void {
    this.#forget(offer => offer.panelId === panelId)
  }
  #forget(isOver: (offer: Offer) => boolean): void {
    this.#waiting = this.#waiting.filter(offer => !isOver(offer))
    if (!this.#waiting.length) this.clear()
  }
  clear(): void {
    this.#waiting = []
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
    for (const end of this.#ends.splice(0)) end()
  }

  /** A player was hit: only news come now. */
  stir(): void {
    this.#stirred = ServerTimeUtils.clientTime
  }
  /** The player has pressed something, or has just come and doesn't know yet where he is; or a window couldn't be brought. */
  press(): void {
    this.#pressed = ServerTimeUtils.clientTime
  }

  #look(): void {
    this.#forget(({ isNews }) => isNews?.() === false)
    if (!this.#waiting.length) return
    if (this.#screen.isBusy || !isFree() || GameAPI.isRockMove) this.press()
    // a hand is on its way to the card with something new: no window comes under it
    if (GameAPI.selfData?.isAutoFighting || this.#screen.isOpened(PANEL_ID.GetNewItemPanel)) this.stir()
    const now = ServerTimeUtils.clientTime
    if (now - this.#pressed < QUIET * 1000 || (this.#last && this.#screen.isOpened(this.#last.panelId)))
      return
    const isQuiet = now - this.#stirred >= QUIET * 1000
    const isTime =
      isQuiet && now - this.#shown >= APART * 1000 && mapManager.isSafe() && !mapManager.isFuBen()
    const next = this.#waiting.find(({ isNews }) => isNews || isTime)
    if (!next) return
    const { panelId, openPars, isNews } = next
    // by the time that a slow line has brought it the player may look at something else
    if (!this.#screen.isAtHand(panelId)) return
    if (!isNews) this.#shown = now
    this.#last = next
    this.#forget(offer => offer === next)
    this.#screen.showPanel(panelId, openPars)
  }
}

/** Neither dead nor in a fight of his own, where nobody thinks of anything else. */
const isFree = (): boolean => GameAPI.self?.isDead() === false && !mapManager.isBound()

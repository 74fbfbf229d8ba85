import { guard } from '../engine/faults'
import { loop } from '../engine/loop'

interface Timer {
  callback: (arg: never) => void
  arg: unknown
  period: number
  left: number
  /** The most seconds by which one frame brings it nearer. */
  step: number
  repeats: boolean
  /** The frame that made it. The time of that frame was before it. */
  frame: number
}

/** Sums of frame times carry rounding noise; a timer that lacks less than this is due. */
const NOISE = 1e-6

/** A frame that took longer than this kept the page from hearing answers that were there. */
const DEAF = 1

/** Callbacks after a delay or periodically, in seconds, advanced by the frames of the running scene. */
export class TimeManager {
  static #instance: TimeManager | null = null
  /** Ids go on over the whole run, so a late clear can never hit another holder's timer. */
  static #lastId = 0

  static get instance(): TimeManager {
    return (TimeManager.#instance ??= new TimeManager())
  }

  static destroyInstance(): void {
    TimeManager.#instance?.clear()
    TimeManager.#instance = null
  }

  /** Calls back once, at the first frame after `seconds`. */
  static doOnce(callback: () => void, seconds: number): number
  static doOnce<A>(callback: (arg: A) => void, seconds: number, arg: A): number
  static doOnce(callback: (arg: never) => void, seconds: number, arg?: unknown): number {
    return TimeManager.instance.#add({ callback, arg, period: seconds })
  }

  /**
   * Calls back when somebody outside has left the page without an answer for `seconds`. The time in which the page slept or
   * was busy counts little: the answer may be there, and is heard before the next frame.
   */
  static doUnanswered(callback: () => void, seconds: number): number {
    return TimeManager.instance.#add({ callback, period: seconds, step: DEAF })
  }

  /** Calls back once per period; the first call comes after one period, not at once. */
  static doLoop(callback: () => void, seconds: number): number
  static doLoop<A>(callback: (arg: A) => void, seconds: number, arg: A): number
  static doLoop(callback: (arg: never) => void, seconds: number, arg?: unknown): number {
    return TimeManager.instance.#add({ callback, arg, period: seconds, repeats: true })
  }

  /** Ids of no timer, of spent and of cleared ones are fine. */
  static clearTimer(id?: number | null): void {
    if (id) TimeManager.#instance?.drop(id)
  }

  readonly #timers = new Map<number, Timer>()

  #add(wanted: Pick<Timer, 'callback' | 'period'> & Partial<Timer>): number {
    const id = ++TimeManager.#lastId
    const { period, step = Number.POSITIVE_INFINITY } = wanted
    // the next frame also counts the time before the timer, which after a long sleep would end it at once
    const left = period + Math.min(loop.sinceFrame, step)
    this.#timers.set(id, { arg: undefined, repeats: false, frame: loop.frame, ...wanted, step, left })
    return id
  }

  /** How many timers run; windows that leak are found by it. */
  get size(): number {
    return this.#timers.size
  }

  private drop(id: number): void {
    this.#timers.delete(id)
  }
  private clear(): void {
    this.#timers.clear()
  }

  /** A loop that a long frame left behind runs once and keeps its beat. */
  onFrame(dt: number): void {
    const newest = TimeManager.#lastId
    for (const [id, timer] of this.#timers) {
      if (id > newest) break
      if (timer.frame && timer.frame === loop.frame) continue
      timer.left -= Math.min(dt, timer.step)
      if (timer.left > NOISE) continue
      if (timer.repeats) timer.left = Math.max(timer.left + timer.period, 0)
      else this.#timers.delete(id)
      guard(() => timer.callback(timer.arg as never))
    }
  }
}

import { guard } from '../engine/faults'
import { loop } from '../engine/loop'

interface Timer {
  callback: (arg: never) => void
  arg: unknown
  /** The time between calls, and the time until the next one, in seconds. */
  period: number
  left: number
  /** The most seconds that one frame may take off `left`. */
  maxStep: number
  repeats: boolean
  /**
   * The number of the frame in which the timer was started, or 0 between two frames. That frame's time doesn't count.
   */
  frame: number
}

/** Tolerance in seconds: sums of frame times have rounding errors. */
const TOLERANCE = 1e-6

/** The most seconds of a frame that count as waiting for an answer: during a long frame the page can't receive one. */
const MAX_UNANSWERED_STEP = 1

/** Timers that call back once or repeatedly. Times are in seconds, and advance with the frames of the running scene. */
export class TimeManager {
  static #instance: TimeManager | null = null
  /** Ids are never reused, so that clearing an old id can't hit a timer of somebody else. */
  static #lastId = 0

  static get instance(): TimeManager {
    return (TimeManager.#instance ??= new TimeManager())
  }

  /** Stops all timers. */
  static destroyInstance(): void {
    TimeManager.#instance?.clear()
    TimeManager.#instance = null
  }

  /** Calls back once, at the first frame after `seconds`. */
  static doOnce(callback: () => void, seconds: number): number
  /** The same with an argument for the callback. */
  static doOnce<A>(callback: (arg: A) => void, seconds: number, arg: A): number
  static doOnce(callback: (arg: never) => void, seconds: number, arg?: unknown): number {
    return TimeManager.instance.#add({ callback, arg, period: seconds })
  }

  /**
   * Calls back after `seconds` without an answer from outside. Time in which the page slept or was busy counts little:
   * an answer that arrived meanwhile is handled before the next frame.
   */
  static doUnanswered(callback: () => void, seconds: number): number {
    return TimeManager.instance.#add({ callback, period: seconds, maxStep: MAX_UNANSWERED_STEP })
  }

  /** Calls back once per period. The first call comes after one period, not immediately. */
  static doLoop(callback: () => void, seconds: number): number
  /** The same with an argument for the callback. */
  static doLoop<A>(callback: (arg: A) => void, seconds: number, arg: A): number
  static doLoop(callback: (arg: never) => void, seconds: number, arg?: unknown): number {
    return TimeManager.instance.#add({ callback, arg, period: seconds, repeats: true })
  }

  /** Stops a timer. Ids of finished, stopped or no timers are ignored. */
  static clearTimer(id?: number | null): void {
    if (id) TimeManager.#instance?.drop(id)
  }

  readonly #timers = new Map<number, Timer>()

  #add(options: Pick<Timer, 'callback' | 'period'> & Partial<Timer>): number {
    const id = ++TimeManager.#lastId
    const { period, maxStep = Number.POSITIVE_INFINITY } = options
    // the next frame also covers the time before this call; after a long sleep, that would end the timer immediately
    const left = period + Math.min(loop.sinceFrame, maxStep)
    this.#timers.set(id, { arg: undefined, repeats: false, frame: loop.frame, ...options, maxStep, left })
    return id
  }

  /** The number of running timers. It reveals windows that don't stop theirs. */
  get size(): number {
    return this.#timers.size
  }

  private drop(id: number): void {
    this.#timers.delete(id)
  }
  private clear(): void {
    this.#timers.clear()
  }

  /** Advances all timers. A repeating timer that missed several periods in a long frame runs only once. */
  onFrame(dt: number): void {
    const newest = TimeManager.#lastId
    for (const [id, timer] of this.#timers) {
      // a callback has just started this timer, so it begins with the next frame
      if (id > newest) break
      if (timer.frame && timer.frame === loop.frame) continue
      timer.left -= Math.min(dt, timer.maxStep)
      if (timer.left > TOLERANCE) continue
      if (timer.repeats) timer.left = Math.max(timer.left + timer.period, 0)
      else this.#timers.delete(id)
      guard(() => timer.callback(timer.arg as never))
    }
  }
}

import { faults } from './faults'
import { loop } from './loop'

// Easing functions. Each turns the share of the time that has passed into the share of the change, both from 0 to 1.
const { PI, cos, sin } = Math
/** Runs an easing backwards, so that it slows down at the end instead of the start. */
const out = (f: (t: number) => number) => (t: number) => 1 - f(1 - t)
/** Moves back by 10 % before it sets off. */
const back = (t: number) => t * t * (2.70158 * t - 1.70158)

const easings = {
  linear: (t: number) => t,
  quadOut: out(t => t * t),
  cubicIn: (t: number) => t ** 3,
  cubicOut: out(t => t ** 3),
  sineIn: (t: number) => 1 - cos((t * PI) / 2),
  sineOut: (t: number) => sin((t * PI) / 2),
  backOut: out(back),
}
type Easing = keyof typeof easings

/** The numeric properties of a target, with their values. */
type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number }

/**
 * Advances a part of a tween by `dt` seconds. Returns the time that is left when the part has ended, or null while it
 * continues.
 */
type Step = (dt: number) => number | null
/**
 * One run of a tween, from `start` to its end. If a callback stops it or destroys its target, the remaining parts don't
 * run.
 */
interface Run {
  readonly target: { isValid?: boolean }
  isStopped: boolean
}
/** Creates the step function of a part each time that it begins. */
type Part = (run: Run) => Step

const isOver = ({ target, isStopped }: Run): boolean => isStopped || target.isValid === false

/** A part that lasts some seconds. `change` receives the share of them that has passed, from 0 to 1. */
function during(seconds: number, change: (share: number) => void): Part {
  return () => {
    let passed = 0
    return dt => {
      passed += dt
      change(seconds > 0 ? Math.min(passed / seconds, 1) : 1)
      return passed >= seconds ? passed - seconds : null
    }
  }
}

/** Runs parts one after the other, each with the time that the one before has left. */
function sequence(parts: readonly Part[]): Part {
  return run => {
    let index = 0
    let step = parts[0]?.(run)
    return dt => {
      let left: number | null = dt
      while (step) {
        left = step(left)
        // a run that is over counts as unfinished here; `Tween.advance` removes it
        if (left === null || isOver(run)) return null
        step = parts[++index]?.(run)
      }
      return left
    }
  }
}

function repeated(part: Part, times: number): Part {
  return run => {
    let count = 0
    let step = part(run)
    return dt => {
      let left: number | null = dt
      while (count < times) {
        const timeBefore: number = left
        left = step(left)
        if (left === null) return null
        count++
        step = part(run)
        // endless repetitions without duration would freeze the page, so there is only one in each frame
        if (left === timeBefore && times === Number.POSITIVE_INFINITY) return null
      }
      return left
    }
  }
}

const running = new Set<Tween<object>>()

/**
 * Animates numeric properties of an object: `tween(node).delay(0.2).to(0.3, { opacity: 0 },
 * 'quadOut').call(done).start()`.
 */
export class Tween<T extends object> {
  readonly #parts: Part[] = []
  #run: Run | null = null
  #step: Step | null = null
  #tag: number | null = null

  constructor(readonly target: T) {}

  delay(seconds: number): this {
    return this.#add(during(seconds, () => {}))
  }

  /** Changes the values to the given ones. */
  to(seconds: number, values: Numbers<T>, easing: Easing = 'linear'): this {
    return this.#change(seconds, values, easing, (_from, value) => value)
  }

  /** Changes the values by the given amounts. */
  by(seconds: number, values: Numbers<T>, easing: Easing = 'linear'): this {
    return this.#change(seconds, values, easing, (from, value) => from + value)
  }

  #change(
    seconds: number,
    values: Numbers<T>,
    easing: Easing,
    endValue: (from: number, value: number) => number,
  ): this {
    const target = this.target as Record<string, number>
    const ease = easings[easing]
    return this.#add(run => {
      const changes = Object.entries(values as Record<string, number>).map(([key, value]) => {
        const from = target[key] ?? 0
        return { key, from, distance: endValue(from, value) - from }
      })
      return during(seconds, share => {
        // at the end the share is exactly 1, which `sineIn` misses by a rounding error
        for (const { key, from, distance } of changes)
          target[key] = from + distance * (share === 1 ? 1 : ease(share))
      })(run)
    })
  }

  call(work: () => void): this {
    return this.#add(() => dt => {
      work()
      return dt
    })
  }

  /** Repeats the parts that `inner` adds, or all parts that were added so far. */
  repeat(times: number, inner?: (t: Tween<T>) => unknown): this {
    if (!inner) return this.#add(repeated(sequence(this.#parts.splice(0)), times))
    const t = new Tween(this.target)
    inner(t)
    return this.#add(repeated(sequence(t.#parts), times))
  }

  repeatForever(inner?: (t: Tween<T>) => unknown): this {
    return this.repeat(Number.POSITIVE_INFINITY, inner)
  }

  #add(part: Part): this {
    this.#parts.push(part)
    return this
  }

  /** Sets a number by which `stopAllByTag` stops the tween. */
  tag(tag: number): this {
    this.#tag = tag
    return this
  }

  start(): this {
    this.stop()
    this.#run = { target: this.target, isStopped: false }
    this.#step = sequence(this.#parts)(this.#run)
    running.add(this as Tween<object>)
    return this
  }

  stop(): void {
    if (this.#run) this.#run.isStopped = true
    this.#run = null
    this.#step = null
    running.delete(this as Tween<object>)
  }

  get isRunning(): boolean {
    return this.#step !== null
  }

  static stopAllByTag(tag: number): void {
    for (const t of running) if (t.#tag === tag) t.stop()
  }

  static stopAllByTarget(target: object): void {
    for (const t of running) if (t.target === target) t.stop()
  }

  /** Advances all tweens. Those of destroyed nodes end. */
  static advance(dt: number): void {
    for (const t of [...running]) {
      if (!t.#run || !t.#step) continue
      if (isOver(t.#run)) t.stop()
      else {
        try {
          if (t.#step(dt) !== null) t.stop()
        } catch (error) {
          t.stop()
          faults.report(error)
        }
      }
    }
  }

  static get count(): number {
    return running.size
  }
}

/** Makes a tween, which runs once its `start` is called. */
export function tween<T extends object>(target: T): Tween<T> {
  return new Tween(target)
}

loop.addStep(dt => Tween.advance(dt))

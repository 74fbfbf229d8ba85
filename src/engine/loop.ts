import type { Component } from './Component'
import { Emitter } from './Emitter'
import { faults, guard } from './faults'

/** The source of frames. Tests provide one that they advance themselves. */
interface Clock {
  /** The time in ms. */
  now(): number
  /** Calls `frame` once, for the next frame, unless the returned function is called before. */
  next(frame: () => void): () => void
}

/** Ms between two frames, at least. At 120 frames per second, every second one is skipped to save power. */
const SHORTEST_FRAME = 9.5

/** When the page last ran a frame, in ms. */
let drawnAt = 0

const pageClock: Clock = {
  now: () => performance.now(),
  next: frame => {
    let id = 0
    const wait = () => {
      id = requestAnimationFrame(now => {
        // a clock that was set back must not stop the frames
        if (now > drawnAt && now - drawnAt < SHORTEST_FRAME) {
          wait()
          return
        }
        drawnAt = now
        frame()
      })
    }
    wait()
    return () => cancelAnimationFrame(id)
  },
}

/** A longer frame, such as after the tab was asleep, counts as this many seconds. */
const LONGEST_FRAME = 0.25

const DRAW = 'draw'
const AFTER_DRAW = 'after-draw'

/**
 * The only main loop. Each frame runs these steps: `start` of new components, `update` of all running components, the
 * steps of services (tweens, input), drawing, the after-draw event, and the removal of destroyed nodes.
 */
class Loop {
  /**
   * Seconds that have really passed since the last frame, for measuring time and for what has to keep pace with the
   * server. Pictures move by the limited time that `update` receives.
   */
  passed = 0
  /** The number of the running frame; 0 between frames. */
  frame = 0
  #frames = 0
  readonly #events = new Emitter()
  #notStarted: Component[] = []
  /**
   * The components to update. A removed one becomes null until all are updated, so that the others keep their index.
   */
  #updating: (Component | null)[] = []
  #endOfFrameWork: (() => void)[] = []
  /** Replaced rather than changed, because a step may remove itself or others while it runs. */
  #steps: readonly ((dt: number) => void)[] = []
  #cancel: (() => void) | null = null
  #clock: Clock = pageClock
  /** When the last frame began, by the clock. */
  #last = 0

  /**
   * Adds a service that runs in each frame after the components, in the order in which they were added. Returns a
   * function that removes it.
   */
  addStep(step: (dt: number) => void): () => void {
    this.#steps = [...this.#steps, step]
    return () => {
      this.#steps = this.#steps.filter(other => other !== step)
    }
  }

  onDraw(draw: () => void): () => void {
    return this.#events.on(DRAW, draw)
  }

  onAfterDraw(after: () => void): () => void {
    return this.#events.on(AFTER_DRAW, after)
  }

  run(clock: Clock = pageClock): void {
    this.stop()
    this.#clock = clock
    this.#last = clock.now()
    const frame = () => {
      // requested before this frame runs, so that `stop` can cancel it from within
      this.#cancel = clock.next(frame)
      this.tick()
    }
    this.#cancel = clock.next(frame)
  }

  stop(): void {
    this.#cancel?.()
    this.#cancel = null
  }

  /** Seconds since the running or last frame began; 0 while the loop is stopped. */
  get sinceFrame(): number {
    return this.#cancel ? Math.max(0, (this.#clock.now() - this.#last) / 1000) : 0
  }

  /** Runs one frame by the clock. A hidden page gets no frames from the browser, so it calls this itself. */
  tick(): void {
    const now = this.#clock.now()
    const dt = (now - this.#last) / 1000
    this.#last = now
    this.step(Math.min(Math.max(dt, 0), LONGEST_FRAME), Math.max(dt, 0))
  }

  /** Runs one frame of `dt` seconds. `passed` are the seconds that really passed, which may be more. */
  step(dt: number, passed = dt): void {
    this.passed = passed
    this.frame = ++this.#frames
    const added = this.#notStarted
    this.#notStarted = []
    for (const c of added) {
      // a component that was hidden before its first frame starts when it is shown again
      if (c.started || !c.nodeRuns) continue
      c.started = true
      guard(() => c.start())
    }
    const updating = this.#updating
    for (let i = 0, n = updating.length; i < n; i++) {
      const c = updating[i]
      if (!c?.started) continue
      // `guard` would need a new function for each component in each frame
      try {
        c.update(dt)
      } catch (error) {
        faults.report(error)
      }
    }
    if (updating.includes(null)) this.#updating = updating.filter(c => c !== null)
    for (const step of this.#steps) {
      try {
        step(dt)
      } catch (error) {
        faults.report(error)
      }
    }
    this.#events.emit(DRAW)
    this.#events.emit(AFTER_DRAW)
    this.sweep()
    this.frame = 0
  }

  /** Runs the work that was postponed to the end of the frame. */
  sweep(): void {
    // the work may postpone further work
    while (this.#endOfFrameWork.length) {
      const swept = this.#endOfFrameWork
      this.#endOfFrameWork = []
      for (const remove of swept) guard(remove)
    }
  }

  /** Postpones work to the end of the running frame or, between frames, of the next one. */
  atEndOfFrame(work: () => void): void {
    this.#endOfFrameWork.push(work)
  }

  /** Adds a running component. Only components that override `update` cost time in each frame. */
  add(c: Component, updates: boolean): void {
    if (!c.started) this.#notStarted.push(c)
    if (updates) this.#updating.push(c)
  }

  remove(c: Component): void {
    const i = this.#updating.indexOf(c)
    if (i >= 0) this.#updating[i] = null
  }

  /** The number of components that are updated in each frame. It reveals windows that weren't destroyed. */
  get size(): number {
    return this.#updating.filter(c => c !== null).length
  }
}

/** The main loop, which runs components, tweens and drawing in each frame. Tests advance it by `step`. */
export const loop = new Loop()

// Combines many changes at once, such as loot or purchases, into one check.
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'

const NONE = -1

/** Runs some work after several changes. */
abstract class Burst {
  #timer = NONE
  #count = 0

  /** Runs the work `seconds` after a change, or as soon as `most` changes have been counted. */
  constructor(
    readonly work: () => void,
    readonly seconds: number,
    readonly most: number,
  ) {}

  protected get isPending(): boolean {
    return this.#timer !== NONE
  }
  protected wait(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = TimeManager.doOnce(() => this.run(), this.seconds)
  }
  protected gather(): void {
    if (++this.#count >= this.most) this.run()
  }
  protected run(): void {
    this.end()
    this.work()
  }
  end(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = NONE
    this.#count = 0
  }
}

/** Runs the work at a fixed time after the first change. */
export class Batch extends Burst {
  change(): void {
    if (!this.isPending) this.wait()
    this.gather()
  }
}

/** Runs the work at once if the last change was long ago; otherwise after the changes have stopped. */
export class Debounce extends Burst {
  #last = Number.NEGATIVE_INFINITY

  change(): void {
    const now = ServerTimeUtils.clientTime
    const isQuiet = now - this.#last >= this.seconds * 1000
    this.#last = now
    if (isQuiet) this.run()
    else {
      this.wait()
      this.gather()
    }
  }
  protected override run(): void {
    this.#last = ServerTimeUtils.clientTime
    super.run()
  }
}

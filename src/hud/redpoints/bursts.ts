// Many changes come at once: loot, purchases, rewards. What is asked anew for them is asked once.
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'

const NONE = -1

abstract class Burst {
  #timer = NONE
  #count = 0

  /** Runs the work `seconds` after a change, or when `most` changes have gathered. */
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

/** The first change opens a window of time, at whose end the work runs. */
export class Batch extends Burst {
  change(): void {
    if (!this.isPending) this.wait()
    this.gather()
  }
}

/** After a quiet spell the work runs at once; what follows quickly waits until it is quiet again. */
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

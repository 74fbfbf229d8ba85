import type { Player } from '../world/Player'

interface Rate {
  perSecond: number
  /** Actions that are allowed in a row after a rest. */
  atOnce: number
}

/** Limits how often something is done: `atOnce` times in a row after a rest, then `perSecond` times a second. */
export class Pace {
  readonly #perSecond: number
  readonly #atOnce: number
  readonly #now: () => number
  #left: number
  #last: number

  /** `now` is the clock, in ms. */
  constructor({ perSecond, atOnce }: Rate, now = () => performance.now()) {
    this.#perSecond = perSecond
    this.#atOnce = atOnce
    this.#now = now
    this.#left = atOnce
    this.#last = now()
  }

  /** Counts one action. Returns false if it exceeds the limit. */
  take(): boolean {
    const now = this.#now()
    const rest = Math.max(0, now - this.#last) / 1000
    this.#left = Math.min(this.#atOnce, this.#left + rest * this.#perSecond)
    this.#last = now
    if (this.#left < 1) return false
    this.#left--
    return true
  }
}

/** Limits how often each player does something. The function counts one action, and returns false if it is too many. */
export function pacePerPlayer(rate: Rate): (player: Player) => boolean {
  const paces = new WeakMap<Player, Pace>()
  return player => {
    const pace = paces.get(player) ?? new Pace(rate, () => player.game.now())
    paces.set(player, pace)
    return pace.take()
  }
}

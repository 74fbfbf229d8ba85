// What need not happen again so soon.
import type { Game } from './Game'

/** Tells once in so many ms that the time has come. */
export function each(time: number): (game: Game) => boolean {
  const next = new WeakMap<Game, number>()
  return game => {
    const now = game.now()
    if (now < (next.get(game) ?? 0)) return false
    next.set(game, now + time)
    return true
  }
}

/** Tells whether something differs from what the same hearers were told last. */
export function news<Hearer extends object>(): (hearer: Hearer, text: string) => boolean {
  const last = new WeakMap<Hearer, string>()
  return (hearer, text) => {
    const isNew = last.get(hearer) !== text
    last.set(hearer, text)
    return isNew
  }
}

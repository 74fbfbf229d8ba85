// What need not happen again so soon.
import type { Game } from '../Game'
import { perGame } from './perGame'

/** Tells once in `time` ms that the time has come. */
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

/** Keeps what takes a look at all characters to work out. Callers say how old it may be, in ms. */
export function lately<T>(): (game: Game, what: string, age: number, make: () => T) => T {
  const known = perGame(() => new Map<string, { at: number; result: T }>())
  return (game, what, age, make) => {
    const last = known(game).get(what)
    if (last && game.now() - last.at <= age) return last.result
    const result = make()
    known(game).set(what, { at: game.now(), result })
    return result
  }
}

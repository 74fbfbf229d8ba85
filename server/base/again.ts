// Helpers that keep work from being repeated too often.
import type { Game } from '../Game'
import { perGame } from './perGame'

/** Makes a function that returns true at most once in `time` ms. */
export function everyMs(time: number): (game: Game) => boolean {
  const next = new WeakMap<Game, number>()
  return game => {
    const now = game.now()
    if (now < (next.get(game) ?? 0)) return false
    next.set(game, now + time)
    return true
  }
}

/** Makes a function that returns whether a text differs from the last one for the same audience. */
export function detectNews<Audience extends object>(): (audience: Audience, text: string) => boolean {
  const last = new WeakMap<Audience, string>()
  return (audience, text) => {
    const isNew = last.get(audience) !== text
    last.set(audience, text)
    return isNew
  }
}

/** Caches results that are slow to compute. The caller says how old a result may be, in ms. */
export function shortCache<T>(): (game: Game, what: string, age: number, make: () => T) => T {
  const known = perGame(() => new Map<string, { madeAt: number; result: T }>())
  return (game, what, age, make) => {
    const last = known(game).get(what)
    if (last && game.now() - last.madeAt <= age) return last.result
    const result = make()
    known(game).set(what, { madeAt: game.now(), result })
    return result
  }
}

import type { Game } from '../Game'

/** A value that exists once for each `Game` and isn't saved. It is created at its first use. */
export function perGame<T>(make: (game: Game) => T): (game: Game) => T {
  const entries = new WeakMap<Game, { value: T }>()
  return game => {
    let entry = entries.get(game)
    if (!entry) entries.set(game, (entry = { value: make(game) }))
    return entry.value
  }
}

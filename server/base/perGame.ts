import type { Game } from '../Game'

/** What each game has of its own and nobody keeps over its end. It is made at its first use. */
export function perGame<T>(make: (game: Game) => T): (game: Game) => T {
  const known = new WeakMap<Game, { own: T }>()
  return game => {
    let entry = known.get(game)
    if (!entry) known.set(game, (entry = { own: make(game) }))
    return entry.own
  }
}

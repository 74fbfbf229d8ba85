import type { Game } from '../Game'
import { gridOf } from './grids'
import { isShared } from './maps'
import type { Player } from './Player'
import { Region } from './Region'

/** All maps on which somebody is. */
export class World {
  readonly #game: Game
  readonly regions = new Set<Region>()

  constructor(game: Game) {
    this.#game = game
  }

  /** The copy of a map on which a player plays: one for all, or an instance of its own. */
  region(map: string, player: Player): Region {
    return this.find(map, player) ?? this.open(map, isShared(map) ? [] : [player.id])
  }

  /** That copy, if there is one. */
  find(map: string, player: Player): Region | undefined {
    for (const region of this.regions)
      if (region.map === map && (region.owner ? region.guests.includes(player.id) : isShared(map)))
        return region
    return undefined
  }

  /** Begins a map, or a copy of it for some guests. */
  open(map: string, guests: readonly string[], patience = 0): Region {
    const region = new Region(this.#game, map, gridOf(map), guests, patience)
    this.regions.add(region)
    this.#game.announce('opened', region)
    return region
  }

  turn(now: number): void {
    for (const region of this.regions) {
      if (region.players.size) {
        region.usedAt = now
        region.turn(now)
      } else if (region.owner && now - region.usedAt >= region.patience) this.regions.delete(region)
    }
  }
}

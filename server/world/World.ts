import type { Game } from '../Game'
import { gridOf } from './grids'
import { hasFloors, isInstance, isShared } from './maps'
import type { Player } from './Player'
import { Region } from './Region'

/** All maps on which a player is. */
export class World {
  readonly #game: Game
  readonly regions = new Set<Region>()

  constructor(game: Game) {
    this.#game = game
  }

  /** The copy of a map on which a player plays: one for all, one for each floor, or an instance of its own. */
  region(map: string, player: Player): Region {
    return this.open(map, hasFloors(map) ? player.role.floor : isShared(map) ? undefined : player.id)
  }

  /** The copy that belongs to a player, or is that floor; without an owner the one for all. */
  open(map: string, owner?: string): Region {
    for (const region of this.regions) if (region.map === map && region.owner === owner) return region
    const region = new Region(this.#game, map, gridOf(map), owner)
    this.regions.add(region)
    this.#game.announce('opened', region)
    return region
  }

  turn(now: number): void {
    for (const region of this.regions) {
      if (region.players.size) region.turn(now)
      else if (isInstance(region.map) && (!isShared(region.map) || region.isIdle(now)))
        this.regions.delete(region)
    }
  }
}

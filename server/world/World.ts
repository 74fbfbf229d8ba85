import type { Game } from '../Game'
import { gridOf } from './grids'
import { hasFloors, isInstance, isShared } from './maps'
import type { Player } from './Player'
import { Region } from './Region'

/** All maps that are open at the moment. */
export class World {
  readonly #game: Game
  readonly regions = new Set<Region>()

  constructor(game: Game) {
    this.#game = game
  }

  /** The copy of a map on which a player plays: the shared one, that of his floor, or one of his own. */
  region(map: string, player: Player): Region {
    if (hasFloors(map)) return this.open(map, player.role.floor)
    return this.open(map, isShared(map) ? undefined : player.id)
  }

  /** Finds or opens the copy that belongs to a player or floor; without an owner the one that all players share. */
  open(map: string, owner?: string): Region {
    for (const region of this.regions) if (region.map === map && region.owner === owner) return region
    const region = new Region(this.#game, map, gridOf(map), owner)
    this.regions.add(region)
    this.#game.announce('mapOpened', region)
    return region
  }

  turn(now: number): void {
    // Ordinary maps stay open. Maps that are entered by request end when they are empty, and shared ones of these only
    // when they are idle.
    for (const region of this.regions) {
      if (region.players.size) region.turn(now)
      else if (isInstance(region.map) && (!isShared(region.map) || region.isIdle(now)))
        this.regions.delete(region)
    }
  }
}

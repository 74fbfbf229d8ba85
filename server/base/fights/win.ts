// What a player wins for himself, apart from what others do.
import type { Drop as Chance } from '../../../src/world/tables'
import type { Cell } from '../../world/cells'
import { Drop } from '../../world/Drop'
import { lay } from '../../world/lay'
import type { Player } from '../../world/Player'
import { lucky } from '../dice'
import { keep } from './prizes'

/** Lays before him what the dice leave of it. He has it by mail if he doesn't pick it up. */
export function win(player: Player, from: Cell, chances: readonly Chance[]): void {
  const { region, game } = player
  if (!region) return
  const drops = lucky(game, chances).map(([item, , count = 1]) => new Drop(item, count, player))
  keep(game, drops)
  lay(region, from, drops)
}

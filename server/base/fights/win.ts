import type { Drop as Chance } from '../../../src/world/tables'
import type { Cell } from '../../world/cells'
import { Drop } from '../../world/Drop'
import { lay } from '../../world/lay'
import type { Player } from '../../world/Player'
import { rollEach } from '../dice'
import { keepForOwners } from './prizes'

/** Rolls for each item, and drops those that the player wins at `from`. What he doesn't pick up comes by mail. */
export function layPrizes(player: Player, from: Cell, chances: readonly Chance[]): void {
  const { region, game } = player
  if (!region) return
  const drops = rollEach(game, chances).map(([item, , count = 1]) => new Drop(item, count, player))
  keepForOwners(game, drops)
  lay(region, from, drops)
}

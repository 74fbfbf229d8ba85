// Conditions of rewards, such as a level or a number of kills: features declare them by name, and measure each player.
import type { Game } from '../Game'
import type { Player } from '../world/Player'

declare module '../feature' {
  interface Feature {
    /**
     * Conditions for the rewards of activities, by their name in the column `conditionMagic`: a function that measures
     * the player, or 'counted' if `countDeed` counts it while the activity runs.
     */
    conditions?: Record<string, 'counted' | ((player: Player) => number)>
  }
}

/** A condition by its name. */
export const conditionOf = ({ features }: Game, what: string) =>
  features.all.find(({ conditions }) => conditions && what in conditions)?.conditions?.[what]

/** The player's value for a condition; -1, so that it is never reached, if no feature measures it. */
export function measure(player: Player, what: string): number {
  const condition = conditionOf(player.game, what)
  return typeof condition === 'function' ? condition(player) : -1
}

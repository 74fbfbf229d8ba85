// What can be asked of a player: how far it is in something, by the name that features give to it.
import type { Game } from '../Game'
import type { Player } from '../world/Player'

declare module '../feature' {
  interface Feature {
    /**
     * What rewards of activities can ask for, by the name that their rows have in `conditionMagic`: a measure of the
     * player, or 'counted' for what `count` counts while the activity runs.
     */
    conditions?: Record<string, 'counted' | ((player: Player) => number)>
  }
}

export const conditionOf = ({ features }: Game, what: string) =>
  features.all.find(({ conditions }) => conditions && what in conditions)?.conditions?.[what]

/** How far a player is in what can be measured at any time. What nobody measures is never reached. */
export function measure(player: Player, what: string): number {
  const condition = conditionOf(player.game, what)
  return typeof condition === 'function' ? condition(player) : -1
}

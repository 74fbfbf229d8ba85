// How far a player has raised each system. Goals, rewards and rankings use these names for the values.
import { rebirthsAt } from '../../src/cultivation/reincarnation/tracks'
import { showClaimable } from '../base/activities'
import { guildOf } from '../base/people/guilds'
import type { Role } from '../base/Role'
import { feature } from '../feature'
import type { Player } from '../world/Player'

/** How far a character has raised something: the values for rankings and races. */
export const growthValues = {
  wingStars: role => role.wings?.star ?? 0,
  fabaoStars: role => role.fabao?.star ?? 0,
  footprintStars: role => role.footprints?.star ?? 0,
  lives: role => rebirthsAt(role.reincarnation ?? 0),
  dragonSoul: role => role.dragonSoul ?? 0,
  treasuryLooks: role => role.treasury?.looks ?? 0,
  strengthening: role => (role.slots?.strenList_2 ?? []).reduce((sum, level) => sum + level, 0),
} satisfies Record<string, (role: Role) => number>

const measures: (readonly [name: string, measure: (player: Player) => number])[] = [
  ...Object.entries(growthValues).map(
    ([name, measure]) => [name, ({ role }: Player) => measure(role)] as const,
  ),
  ['guildLevel', ({ game, id }) => guildOf(game, id)?.lv ?? 0],
]
/** The values of each player after his last request. */
const lastValues = new WeakMap<Player, readonly number[]>()

export default feature({
  conditions: Object.fromEntries(measures),
  // these values change by the player's own requests, so this is the time to compare them; only his guild's level also
  // changes by those of others, and waits for his next one
  asked(player) {
    const before = lastValues.get(player) ?? []
    const now = measures.map(([, measure]) => measure(player))
    lastValues.set(player, now)
    for (const [i, [name]] of measures.entries()) if ((before[i] ?? 0) !== now[i]) showClaimable(player, name)
  },
})

// How far somebody has raised what grows. Goals, rewards and rankings ask for it by these names.
import { livesAt } from '../../src/cultivation/reincarnation/tracks'
import { look } from '../activities'
import { feature } from '../feature'
import type { Role } from '../Role'
import type { Player } from '../world/Player'

export const growth = {
  wingStars: role => role.wings?.star ?? 0,
  fabaoStars: role => role.fabao?.star ?? 0,
  footprintStars: role => role.footprints?.star ?? 0,
  lives: role => livesAt(role.reincarnation ?? 0),
  dragonSoul: role => role.dragonSoul ?? 0,
  treasuryLooks: role => role.treasury?.looks ?? 0,
  strengthening: role => (role.slots?.strenList_2 ?? []).reduce((sum, level) => sum + level, 0),
} satisfies Record<string, (role: Role) => number>

const measures = Object.entries(growth)
/** How far each player was when it was looked at last. */
const seen = new WeakMap<Player, readonly number[]>()

export default feature({
  conditions: Object.fromEntries(measures.map(([what, of]) => [what, (player: Player) => of(player.role)])),
  // one grows by asking for it
  asked(player) {
    const before = seen.get(player)
    const now = measures.map(([, of]) => of(player.role))
    seen.set(player, now)
    for (const [i, [what]] of measures.entries()) if (before && before[i] !== now[i]) look(player, what)
  },
})

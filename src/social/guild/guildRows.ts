import { KeptOrder } from '../../ui/widgets/KeptOrder'
import type { GuildRow } from './news'

/** The orders of the list of guilds. */
export enum SortMode {
  /** Guilds without an application by the player first, then by level. */
  USUAL = 0,
  /** By the number of members. */
  FEWEST = 1,
  MOST = 2,
}

const orders: Record<SortMode, (a: GuildRow, b: GuildRow) => number> = {
  [SortMode.USUAL]: (a, b) => a.status - b.status || b.lv - a.lv,
  [SortMode.FEWEST]: (a, b) => a.count - b.count,
  [SortMode.MOST]: (a, b) => b.count - a.count,
}
/**
 * Sorts the guilds. `places` keeps each one at its first position, so that rows don't move while the player reads them.
 */
export function sorted(rows: readonly GuildRow[], mode: SortMode, places = new KeptOrder()): GuildRow[] {
  const lines = [...rows]
    .sort(orders[mode])
    .map((guild, i) => ({ guild, place: places.positionOf(guild.id, i) }))
  return lines.sort((a, b) => a.place - b.place).map(({ guild }) => guild)
}
/** The order after a click on the head of the column with the members. */
export const nextMode = (mode: SortMode): SortMode =>
  mode === SortMode.FEWEST ? SortMode.MOST : SortMode.FEWEST

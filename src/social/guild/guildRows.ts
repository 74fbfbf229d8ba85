import { Places } from '../../ui/widgets/Places'
import type { GuildRow } from './news'

export enum SortMode {
  /** Those without an application first, the higher ones before the lower ones. */
  USUAL = 0,
  FEWEST = 1,
  MOST = 2,
}

const orders: Record<SortMode, (a: GuildRow, b: GuildRow) => number> = {
  [SortMode.USUAL]: (a, b) => a.status - b.status || b.lv - a.lv,
  [SortMode.FEWEST]: (a, b) => a.count - b.count,
  [SortMode.MOST]: (a, b) => b.count - a.count,
}
/** What one has asked for, and who comes and goes, moves no line while one looks on: each keeps its first place. */
export function sorted(rows: readonly GuildRow[], mode: SortMode, places = new Places()): GuildRow[] {
  const lines = [...rows].sort(orders[mode]).map((guild, i) => ({ guild, place: places.of(guild.id, i) }))
  return lines.sort((a, b) => a.place - b.place).map(({ guild }) => guild)
}
export const nextMode = (mode: SortMode): SortMode =>
  mode === SortMode.FEWEST ? SortMode.MOST : SortMode.FEWEST

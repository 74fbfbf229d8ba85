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
export const sorted = (rows: readonly GuildRow[], mode: SortMode): GuildRow[] => [...rows].sort(orders[mode])
export const nextMode = (mode: SortMode): SortMode =>
  mode === SortMode.FEWEST ? SortMode.MOST : SortMode.FEWEST

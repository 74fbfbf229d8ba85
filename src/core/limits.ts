/**
 * How often something may be done on a day after the server's opening. The limit is a number, or a text like
 * "1:5,3:10": 5 from the first day on and 10 from the third. Returns -1 (no limit) before the first of these days.
 * Limits that depend on the player's level have the same form, and take his level as the day.
 */
export function limitOn(limit: string | number, day: number): number {
  if (!String(limit).includes(':')) return Number(limit)
  let count = -1
  for (const entry of String(limit).split(',')) {
    const [from, allowed] = entry.split(':').map(Number)
    if (from === undefined || allowed === undefined || from > day) break
    count = allowed
  }
  return count
}

/**
 * How often an article may be bought on a day. Some limits depend on the player's level, others on the server's age.
 * Below 0 there is no limit.
 */
export const dailyLimit = (
  goods: { levelLimitCount?: string | undefined; personLimitMaxCount?: string | number | undefined },
  { day, level }: { day: number; level: number },
): number =>
  goods.levelLimitCount
    ? limitOn(goods.levelLimitCount, level)
    : limitOn(goods.personLimitMaxCount ?? -1, day)

// How far the pieces of a set count that has one gift for half of it and one for all.

export interface Reached {
  level: number
  /** How many pieces are of that level, or better. */
  count: number
}
interface Standing {
  /** 0 while not even half of the set is worn. */
  now: number
  /** 0 above the highest. */
  next: number
  nowEntry?: Reached
  nextEntry?: Reached
}

/**
 * All pieces of a level, or better, reach it. Whoever has only half of them stands at the first level, whatever they
 * are.
 */
export function standingOf(
  levels: readonly number[],
  needs: { half: number; all: number },
  exists: (level: number) => boolean,
): Standing {
  const counts = [...new Set(levels)]
    .sort((a, b) => a - b)
    .map((level): Reached => ({ level, count: levels.filter(other => other >= level).length }))
  const whole = counts.findLast(({ count }) => count >= needs.all)
  const half = counts.findLast(({ count }) => count >= needs.half)
  const now = whole ? whole.level : half ? 1 : 0
  const next = now && !exists(now + 1) ? 0 : now + 1
  const nowEntry = whole ?? half
  return {
    now,
    next,
    ...(nowEntry && { nowEntry }),
    ...(next &&
      levels.length && { nextEntry: { level: next, count: levels.filter(level => level >= next).length } }),
  }
}

// The level of sets that have one bonus for half of the pieces and another for all of them.

/** A level, and how far the player is on the way to it. */
export interface Reached {
  level: number
  /** How many pieces have at least that level. */
  count: number
}
/** The current and the next level of a set. */
interface Standing {
  /** The current level; 0 while less than half of the set is worn. */
  now: number
  /** The next level; 0 at the highest. */
  next: number
  /** The pieces that count for the current level, and for the next one. */
  nowEntry?: Reached
  nextEntry?: Reached
}

/**
 * A set has the highest level that all of its pieces have at least. If only half of the pieces are worn it has level 1,
 * whatever their levels are.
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
  const now = whole?.level ?? (half ? 1 : 0)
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

export const STARS = 10

/** How often each of the ten stars is lit at a level: after ten levels they begin anew, over those that are lit. */
export function starsOf(level: number): number[] {
  const lit = level ? level % STARS || STARS : 0
  const round = level > STARS ? 1 : 0
  return Array.from({ length: STARS }, (_, i) => round + (i < lit ? 1 : 0))
}

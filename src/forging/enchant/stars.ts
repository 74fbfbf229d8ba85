/** The number of stars that show a level of enchanting. */
export const STARS = 10

/** How often each star is lit at a level. From level 11 on the stars are lit a second time, one after the other. */
export function starsOf(level: number): number[] {
  const litInRound = level ? level % STARS || STARS : 0
  const round = level > STARS ? 1 : 0
  return Array.from({ length: STARS }, (_, i) => round + (i < litInRound ? 1 : 0))
}

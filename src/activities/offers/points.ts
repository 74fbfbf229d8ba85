// The points of gift bags. They count toward the rewards for purchases in place of the number of bags.

/** The constant with the points: "row id:points" for each bag, separated by ";". */
export const POINTS = 'moPoGiftRewardShenHunMap'

export function readPoints(text: unknown): ReadonlyMap<string, number> {
  const entries = String(text ?? '')
    .split(';')
    .map(entry => entry.split(':'))
  return new Map(
    entries.flatMap(([row, points]) => (row && Number(points) ? [[row, Number(points)] as const] : [])),
  )
}

// The points of gift bags. They count toward the rewards for purchases in place of the number of bags.

/** The id of the constant with the points: "row:points" for each bag, separated by ";". */
export const POINTS = 'moPoGiftRewardShenHunMap'

/** The points of each bag by the id of its row, from the text of that constant. Bags without points are left out. */
export function readPoints(text: unknown): ReadonlyMap<string, number> {
  const pointsByRow = new Map<string, number>()
  for (const entry of String(text ?? '').split(';')) {
    const [row, points] = entry.split(':')
    if (row && Number(points)) pointsByRow.set(row, Number(points))
  }
  return pointsByRow
}

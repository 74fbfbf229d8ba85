// Some bags give points, which count toward the rewards for purchases in place of how many were bought.

/** The setting that has them: "row:points", with ";" between. */
export const POINTS = 'moPoGiftRewardShenHunMap'

export function readPoints(text: unknown): ReadonlyMap<string, number> {
  const entries = String(text ?? '')
    .split(';')
    .map(entry => entry.split(':'))
  return new Map(
    entries.flatMap(([row, points]) => (row && Number(points) ? [[row, Number(points)] as const] : [])),
  )
}

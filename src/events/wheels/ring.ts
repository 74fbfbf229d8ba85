// The light that runs along the ring of the lottery, slower and slower.

/** What each place brings. Those that stand there twice are as likely as each other. */
export const multiples = [1.5, 2, 2.5, 3, 4, 6, 1.5, 2, 2.5, 3, 4, 8]

/** Where it will stop; none for a multiple that stands nowhere. */
export function slotOf(multiple: number, luck: number): number | undefined {
  const first = multiples.indexOf(multiple)
  const last = multiples.lastIndexOf(multiple)
  return first < 0 ? undefined : luck >= 0.5 ? last : first
}

/** Seconds before the step of that number: the last ones are slow. */
export function waitOf(step: number, target: number): number {
  const slow = multiples.length - 1 + target
  if (step <= slow - 4) return 0.1
  return step <= slow - 2 ? 0.2 : 0.4
}

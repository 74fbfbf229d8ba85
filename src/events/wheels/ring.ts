// The ring of the lottery that multiplies charms, and the speed of the light that moves around it.

/** The factors on the ring. */
export const multiples = [1.5, 2, 2.5, 3, 4, 6, 1.5, 2, 2.5, 3, 4, 8]

/**
 * The index at which the light stops for a factor. If the factor is there twice, the random number decides, from 0 to
 * 1. Undefined if it isn't on the ring.
 */
export function slotFor(multiple: number, random: number): number | undefined {
  const first = multiples.indexOf(multiple)
  if (first < 0) return undefined
  return random >= 0.5 ? multiples.lastIndexOf(multiple) : first
}

/**
 * The seconds before a step of the light, from 1. It makes a full round and goes on to the target, more slowly at the
 * end. The last step only ends the draw.
 */
export function secondsBeforeStep(step: number, target: number): number {
  const lastStep = multiples.length + target + 1
  const stepsLeft = lastStep - step
  if (stepsLeft >= 6) return 0.1
  return stepsLeft >= 4 ? 0.2 : 0.4
}

const STARS_PER_STAGE = 10

/** The number of stars in the current stage, from 1 to 10; 0 if there are no stars at all. */
export const starInStage = (stars: number): number =>
  stars === 0 ? 0 : stars % STARS_PER_STAGE || STARS_PER_STAGE

/** The current stage and its stars, from the number of all stars. */
export const stageAndStar = (stars: number): [stage: number, star: number] => [
  Math.max(1, Math.ceil(stars / STARS_PER_STAGE)),
  starInStage(stars),
]

/**
 * The landscapes that a map can have, and the sky of each: 'day' is the open sky, 'cave' has rock overhead, and in 'sky'
 * the ground hangs over clouds or mist.
 */
export const skies = {
  day: 'day',
  forest: 'day',
  snow: 'day',
  desert: 'day',
  volcano: 'day',
  fortress: 'day',
  palace: 'day',
  cave: 'cave',
  tomb: 'cave',
  sky: 'sky',
  tower: 'sky',
} as const

/** The landscape of a map. It decides about light, colours and what grows there. */
export type Mood = keyof typeof skies
/** What is over and around a landscape: see `skies`. */
export type Sky = (typeof skies)[Mood]

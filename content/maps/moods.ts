// The landscapes that a map can have, and the sky of each: 'day' is the open sky, 'cave' has rock overhead, and in
// 'sky' the ground hangs over clouds or mist.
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

export type Mood = keyof typeof skies
export type Sky = (typeof skies)[Mood]

// The landscapes that a map can be of, and by which of three skies each is lit: the open one, rock, or clouds or mist below.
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

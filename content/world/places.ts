// The cells for people, monsters and gates on the pictures of hunting grounds. Maps with the same picture share them.
import type { CellPair } from '../../src/world/tables'

/** The places on a picture of a map. */
export interface Places {
  /** The id of the picture, as in the column `resId` of `MapCfg`. */
  res: string
  /**
   * The pieces of `content/sound/music` that are played there in turn, beginning with the first one. `selectrole` is
   * also the music of the character selection.
   */
  music: string[]
  /** The cell where players arrive, a few steps inside the first gate. */
  enter: CellPair
  /** The gates: the first one leads back, the others lead on. */
  gates: CellPair[]
  /** The cells of people. Nobody fights there. */
  camp: CellPair[]
  /** The places of monsters, from near to far: the middle, and the number of free cells around it. */
  hunts: [x: number, y: number, radius: number][]
  /** The cell of the elite. Without it, the elite lives among monsters of its kind. */
  elite?: readonly [x: number, y: number]
  /** The cell of the boss. */
  boss: CellPair
}

/** The picture of a hunting ground, named by its landscape. */
export type Picture =
  | 'meadow'
  | 'forest'
  | 'cave'
  | 'tomb'
  | 'desert'
  | 'snow'
  | 'island'
  | 'volcano'
  | 'fortress'
  | 'palace'
  | 'tower'
  | 'sky'

const meadow: Places = {
  res: '1021',
  music: ['field', 'woods'],
  enter: [70, 14],
  gates: [
    [69, 4],
    [84, 126],
  ],
  camp: [
    [82, 20],
    [79, 16],
    [86, 15],
  ],
  hunts: [
    [72, 27, 8],
    [55, 36, 7],
    [62, 50, 7],
    [20, 46, 7],
    [86, 58, 7],
    [104, 55, 8],
    [117, 36, 7],
    [28, 107, 8],
    [46, 97, 7],
    [84, 92, 6],
    [104, 107, 8],
  ],
  boss: [110, 125],
}

const cave: Places = {
  res: '3011',
  music: ['cave', 'selectrole'],
  enter: [30, 54],
  gates: [
    [30, 57],
    [22, 18],
  ],
  camp: [
    [27, 53],
    [33, 53],
  ],
  hunts: [
    [30, 45, 5],
    [17, 33, 6],
    [46, 35, 4],
    [42, 28, 4],
  ],
  elite: [43, 22],
  boss: [30, 14],
}

const forest: Places = {
  res: '1031',
  music: ['woods', 'field'],
  enter: [16, 10],
  gates: [
    [16, 5],
    [91, 86],
  ],
  camp: [
    [13, 13],
    [20, 13],
    [22, 15],
  ],
  hunts: [
    [36, 15, 6],
    [22, 38, 7],
    [57, 13, 6],
    [45, 31, 5],
    [14, 62, 6],
    [80, 18, 7],
    [39, 62, 7],
    [79, 42, 6],
    [26, 83, 6],
    [73, 64, 6],
  ],
  boss: [80, 83],
}

const desert: Places = {
  res: '1061',
  music: ['waste', 'field'],
  enter: [8, 16],
  gates: [
    [4, 15],
    [91, 79],
  ],
  camp: [
    [12, 14],
    [19, 15],
    [16, 17],
  ],
  hunts: [
    [38, 14, 6],
    [14, 44, 7],
    [66, 16, 7],
    [41, 30, 6],
    [53, 52, 6],
    [84, 37, 7],
    [16, 75, 8],
    [74, 57, 7],
    [44, 79, 8],
  ],
  boss: [80, 80],
}

const snow: Places = {
  res: '1071',
  music: ['woods', 'selectrole'],
  enter: [80, 85],
  gates: [
    [80, 92],
    [62, 7],
  ],
  camp: [
    [78, 83],
    [84, 82],
    [83, 85],
  ],
  hunts: [
    [60, 80, 6],
    [82, 62, 7],
    [36, 80, 7],
    [46, 68, 5],
    [15, 73, 7],
    [80, 35, 7],
    [20, 48, 7],
    [45, 36, 8],
    [18, 25, 7],
  ],
  boss: [52, 15],
}

const island: Places = {
  res: '1081',
  music: ['field', 'woods'],
  enter: [17, 17],
  gates: [
    [12, 19],
    [80, 82],
  ],
  camp: [
    [20, 17],
    [23, 17],
    [16, 14],
  ],
  hunts: [
    [44, 16, 7],
    [24, 38, 7],
    [74, 21, 7],
    [46, 40, 5],
    [15, 60, 6],
    [76, 39, 6],
    [36, 62, 5],
    [20, 79, 7],
    [78, 62, 7],
    [50, 77, 7],
  ],
  boss: [74, 80],
}

const volcano: Places = {
  res: '1101',
  music: ['waste', 'field'],
  enter: [14, 10],
  gates: [
    [14, 5],
    [20, 91],
  ],
  camp: [
    [13, 13],
    [18, 13],
    [17, 18],
  ],
  hunts: [
    [36, 17, 7],
    [62, 15, 7],
    [16, 56, 8],
    [84, 27, 7],
    [42, 54, 7],
    [84, 52, 7],
    [20, 80, 8],
    [46, 79, 8],
  ],
  boss: [80, 80],
}

const tomb: Places = {
  res: '1051',
  music: ['cave', 'selectrole'],
  enter: [41, 69],
  gates: [
    [41, 74],
    [72, 7],
  ],
  camp: [
    [39, 64],
    [44, 65],
  ],
  hunts: [
    [17, 65, 5],
    [59, 65, 4],
    [17, 43, 6],
    [41, 41, 6],
    [64, 42, 5],
    [19, 20, 6],
  ],
  boss: [41, 12],
}

const fortress: Places = {
  res: '1111',
  music: ['waste', 'field'],
  enter: [15, 88],
  gates: [
    [14, 92],
    [91, 15],
  ],
  camp: [
    [12, 82],
    [17, 82],
    [19, 86],
  ],
  hunts: [
    [47, 82, 6],
    [80, 83, 7],
    [48, 58, 7],
    [20, 57, 6],
    [79, 58, 6],
    [48, 37, 6],
    [17, 39, 5],
    [79, 38, 6],
    [15, 17, 6],
    [79, 16, 6],
  ],
  boss: [48, 18],
}

const palace: Places = {
  res: '1121',
  music: ['cave', 'selectrole'],
  enter: [40, 50],
  gates: [
    [40, 54],
    [75, 14],
  ],
  camp: [
    [35, 46],
    [45, 46],
  ],
  hunts: [
    [40, 29, 6],
    [65, 46, 6],
    [15, 48, 5],
    [15, 29, 5],
    [65, 29, 5],
    [13, 14, 5],
    [67, 14, 5],
  ],
  boss: [40, 15],
}

const tower: Places = {
  res: '1131',
  music: ['cave', 'selectrole'],
  enter: [48, 82],
  gates: [
    [48, 87],
    [48, 9],
  ],
  camp: [
    [45, 79],
    [52, 79],
    [43, 82],
  ],
  hunts: [
    [19, 76, 6],
    [76, 76, 5],
    [16, 53, 6],
    [80, 53, 6],
    [16, 31, 4],
    [80, 31, 6],
    [17, 14, 4],
    [78, 14, 5],
    [40, 13, 4],
    [56, 13, 4],
  ],
  boss: [48, 46],
}

const sky: Places = {
  res: '1261',
  music: ['woods', 'selectrole'],
  enter: [40, 80],
  gates: [
    [40, 83],
    [66, 11],
  ],
  camp: [
    [36, 79],
    [46, 79],
    [38, 76],
  ],
  hunts: [
    [14, 75, 6],
    [67, 75, 6],
    [40, 55, 6],
    [12, 53, 6],
    [68, 53, 6],
    [12, 33, 5],
    [69, 33, 5],
    [14, 12, 5],
    [66, 13, 5],
  ],
  boss: [40, 27],
}

/** The cells on the picture of each landscape. */
export const places: Record<Picture, Places> = {
  meadow,
  forest,
  cave,
  tomb,
  desert,
  snow,
  island,
  volcano,
  fortress,
  palace,
  tower,
  sky,
}

// What the pictures of maps offer to whoever peoples them. Hunting grounds that share a picture share its places.
import type { CellPair } from '../src/world/tables'

export interface Places {
  /** The picture, as `resId` names it. */
  res: string
  /** Where one arrives, a few steps inside the first gate. */
  enter: CellPair
  /** The gate that leads back, then those that lead on. */
  gates: CellPair[]
  /** Where townspeople can stand; nobody fights there. */
  camp: CellPair[]
  /** Open ground for monsters, from near to far, and how far from its middle it is free. */
  hunts: [x: number, y: number, radius: number][]
  /** The largest, where the boss waits. */
  boss: CellPair
}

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
  enter: [70, 14],
  gates: [
    [69, 4],
    [84, 126],
  ],
  camp: [
    [82, 18],
    [79, 16],
    [86, 15],
  ],
  hunts: [
    [72, 27, 8],
    [55, 36, 7],
    [62, 50, 7],
    [20, 46, 7],
    [86, 58, 7],
    [108, 56, 8],
    [114, 32, 7],
    [32, 108, 8],
    [52, 106, 7],
    [84, 92, 6],
    [104, 107, 8],
  ],
  boss: [110, 125],
}

/** The same picture, entered from its far end. */
const south: Places = {
  res: '1021',
  enter: [82, 121],
  gates: [
    [84, 126],
    [28, 116],
  ],
  camp: [
    [80, 119],
    [79, 116],
  ],
  hunts: [
    [84, 94, 6],
    [102, 108, 7],
    [60, 84, 6],
    [52, 106, 7],
    [34, 90, 6],
    [32, 106, 7],
  ],
  boss: [16, 64],
}

const cave: Places = {
  res: '3011',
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
  boss: [30, 14],
}

/** Where each landscape is to be found. Those in the second half have no picture of their own yet. */
export const places: Record<Picture, Places> = {
  meadow,
  cave,

  forest: south,
  tomb: cave,
  desert: meadow,
  snow: south,
  island: meadow,
  volcano: cave,
  fortress: south,
  palace: cave,
  tower: cave,
  sky: meadow,
}

import { ItemIndex } from './ItemConst'

/** Bracelets and rings are worn in pairs: each has the slot of its kind, and the next one. */
const PAIRS = [4, 6]

/** The slots of its container in which a piece can be worn. */
export const placesOf = ({ otherIndex, putSpace }: { otherIndex: number; putSpace: number }): number[] =>
  otherIndex === ItemIndex.equip && PAIRS.includes(putSpace) ? [putSpace, putSpace + 1] : [putSpace]

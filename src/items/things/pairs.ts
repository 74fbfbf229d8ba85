import { ItemIndex } from './ItemConst'

/** Bracelets and rings are worn in pairs: each has the slot of its kind, and the next one. */
const PAIRS = [4, 6]

/** Four things belong to each constellation. */
const CONSTELLATION = 4

interface Gear {
  otherIndex: number
  putSpace: number
  quality?: number
}

/** The slots of its container in which a piece can be worn. What lies in dust may turn out to be for any of its constellation. */
export function placesOf({ otherIndex, putSpace, quality }: Gear): number[] {
  if (otherIndex === ItemIndex.equip && PAIRS.includes(putSpace)) return [putSpace, putSpace + 1]
  const isDusty = otherIndex === ItemIndex.xingxiuEquip && quality === 0
  return Array.from({ length: isDusty ? CONSTELLATION : 1 }, (_, i) => putSpace + i)
}

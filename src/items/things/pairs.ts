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

/** It belongs to a constellation, and nobody has seen yet what it is. */
export const isDusty = ({ otherIndex, quality }: Pick<Gear, 'otherIndex' | 'quality'>): boolean =>
  otherIndex === ItemIndex.xingxiuEquip && quality === 0

/** The slots of its container in which a piece can be worn. What lies in dust may turn out to be for any of its constellation. */
export function placesOf(gear: Gear): number[] {
  const { otherIndex, putSpace } = gear
  if (otherIndex === ItemIndex.equip && PAIRS.includes(putSpace)) return [putSpace, putSpace + 1]
  return Array.from({ length: isDusty(gear) ? CONSTELLATION : 1 }, (_, i) => putSpace + i)
}

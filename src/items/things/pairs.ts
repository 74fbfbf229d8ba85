// The slots in which a piece of equipment can be worn, for client and server.
import { ItemIndex } from './ItemConst'

/** The left slots of bracelets and rings, which are worn in pairs: the right hand has the next slot. */
const LEFT_HAND = [4, 6]

/** The number of pieces of each constellation (星宿). */
const PIECES_PER_CONSTELLATION = 4

interface Gear {
  otherIndex: number
  putSpace: number
  quality?: number
}

/** Whether the piece is a star piece that is still covered in dust: the player has to appraise it to see what it is. */
export const isDusty = ({ otherIndex, quality }: Pick<Gear, 'otherIndex' | 'quality'>): boolean =>
  otherIndex === ItemIndex.xingxiuEquip && quality === 0

/** The slots in which a piece can be worn. A dusty one may turn out to be any piece of its constellation. */
export function placesOf(gear: Gear): number[] {
  const { otherIndex, putSpace } = gear
  if (otherIndex === ItemIndex.equip && LEFT_HAND.includes(putSpace)) return [putSpace, putSpace + 1]
  return Array.from({ length: isDusty(gear) ? PIECES_PER_CONSTELLATION : 1 }, (_, i) => putSpace + i)
}

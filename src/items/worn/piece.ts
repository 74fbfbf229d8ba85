import { getItemInfoByRealId } from '../things/queries'
import { bare, getEquipConfigById } from '../things/rows'
import type { ShownItem } from '../things/stock'
import type { EquipRow } from './tables'

/** A piece of equipment as one looks at it. */
export interface Piece {
  item: ShownItem
  row: EquipRow
  /** The container and slot in which it lies; -1 for one that is only named. */
  posX: number
  posY: number
  /** It is another player's. */
  isOther: boolean
}

export function pieceOf(item: ShownItem): Piece | undefined {
  const row = getEquipConfigById(bare(item.id))
  if (!row) return undefined
  const { realId, currentIndexX = -1, currentIndexY = -1 } = item
  return {
    item,
    row,
    posX: realId ? currentIndexX : -1,
    posY: realId ? currentIndexY : -1,
    isOther: !!realId && !getItemInfoByRealId(realId, currentIndexX),
  }
}

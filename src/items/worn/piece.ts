import { getItemInfoByRealId } from '../things/queries'
import { getEquipConfigById, rowIdOf } from '../things/rows'
import type { ShownItem } from '../things/stock'
import type { EquipRow } from './tables'

/** A piece of equipment that a tip shows. */
export interface Piece {
  item: ShownItem
  row: EquipRow
  /** The container and slot in which it is; -1 for a piece that nobody has, like a reward. */
  posX: number
  posY: number
  /** Whether it belongs to another player. */
  isOther: boolean
}

/** The item with its row and position; undefined if it isn't equipment. */
export function pieceOf(item: ShownItem): Piece | undefined {
  const row = getEquipConfigById(rowIdOf(item.id))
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

// What one gains and loses by wearing another piece.

import { EquipMagicType } from '../../config/enums'
import { MagicManager } from '../../core/MagicManager'
import { multiply, round } from '../../core/numbers'
import { type Attribute, ownAttributes, rangeOf, shownOf } from './attributes'
import type { Piece } from './piece'

export interface Change {
  name: string
  /** Without its sign. */
  amount: string
  isGain: boolean
}

/** All that comes with the piece itself. What its slot was raised to stays when it goes. */
function sums(piece: Piece): Map<string, number> {
  const { row, item } = piece
  // what a piece has grown to goes over to the next one
  const magics = item.randomMagics?.filter(({ type }) => type !== Number(EquipMagicType.EquipGrowMagic))
  const rolled = shownOf(
    magics?.map(({ attribute }) => attribute),
    magics?.map(({ amount }) => amount),
  )
  const own: Attribute[] = [...ownAttributes(row, 'mainAttr'), ...ownAttributes(row, 'otherAttr')]
  const all = new Map<string, number>()
  for (const [id, value] of [...own, ...rolled]) {
    const [least, most] = rangeOf(value)
    if (MagicManager.isShowMagicId(id)) all.set(id, (all.get(id) ?? 0) + (least + most) / 2)
  }
  return all
}

export function changesBy(piece: Piece, worn: Piece): Change[] {
  const [next, now] = [sums(piece), sums(worn)]
  return [...new Set([...next.keys(), ...now.keys()])].flatMap(id => {
    const name = MagicManager.getMagicNameById(id)
    const isPercent = MagicManager.getMagicCfgById(id)?.isPercent === 1
    const change = (next.get(id) ?? 0) - (now.get(id) ?? 0)
    const size = round(
      isPercent ? multiply(Math.abs(round(change, 6)), 100) : Math.abs(change),
      isPercent ? 1 : 0,
    )
    return name && size ? [{ name, amount: isPercent ? `${size}%` : String(size), isGain: change > 0 }] : []
  })
}

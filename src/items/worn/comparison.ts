// What the player would gain and lose by wearing another piece.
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

/** The sums of all attributes that belong to the piece itself. Levels of its slot stay when it is replaced. */
function sums(piece: Piece): Map<string, number> {
  const { row, item } = piece
  // the growth of a piece passes on to the next one
  const magics = item.randomMagics?.filter(({ type }) => type !== Number(EquipMagicType.EquipGrowMagic))
  const rolled = shownOf(
    magics?.map(({ attribute }) => attribute),
    magics?.map(({ amount }) => amount),
  )
  const fixed: Attribute[] = [...ownAttributes(row, 'mainAttr'), ...ownAttributes(row, 'otherAttr')]
  const all = new Map<string, number>()
  for (const [id, value] of [...fixed, ...rolled]) {
    // a range, like that of an attack, counts as its middle
    const [least, most] = rangeOf(value)
    if (MagicManager.isShowMagicId(id)) all.set(id, (all.get(id) ?? 0) + (least + most) / 2)
  }
  return all
}

/** The changes if the player wore the piece in place of the worn one. */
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

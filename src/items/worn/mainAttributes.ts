// The main attributes of a piece, together with those from enchanting its slot.
import { MagicManager } from '../../core/MagicManager'
import { round } from '../../core/numbers'
import { ItemIndex } from '../things/ItemConst'
import { amountOf, joined, ownAttributes, rangeOf, shownOf } from './attributes'
import { getFumoCfg, slotLevel } from './levels'
import type { Piece } from './piece'

export interface MainLine {
  text: string
  /** The part of the value that comes from enchanting. */
  enchanted: string
}

/** Decimal places of sums. */
const DECIMALS = 6
/** Adds two values, each a number or a range. */
function add(one: unknown, other: unknown): unknown {
  const [leastA, mostA] = rangeOf(one)
  const [leastB, mostB] = rangeOf(other)
  const least = round(leastA + leastB, DECIMALS)
  const most = round(mostA + mostB, DECIMALS)
  return least === most ? least : [least, most]
}

/** The level of the piece's slot; 0 for pieces of other players, and those that nobody wears. */
export const levelOf = (kind: Parameters<typeof slotLevel>[0], { isOther, posX, posY }: Piece): number =>
  isOther || posX < 0 ? 0 : slotLevel(kind, posX, posY)

/** The enchantment of the piece's slot: its label in the tip, and the row of its level. */
export function enchantment(piece: Piece): { label: string; row: ReturnType<typeof getFumoCfg> } {
  const level = levelOf('jinglianList', piece)
  if (level <= 0) return { label: '', row: undefined }
  const name = piece.posX === ItemIndex.lingbao ? '炼宝' : '附魔'
  return { label: `(${name}${level}级)`, row: getFumoCfg(piece.posX, piece.posY, level) }
}

/** Whether the tip shows an attribute: players see the attack of their own profession, and that of the weapon's. */
const isShown = ({ row: { needJob } }: Piece, id: string): boolean =>
  MagicManager.isShowMagicId(id) || (needJob !== undefined && id === MagicManager.jobAttIds[needJob])

export function mainAttributes(piece: Piece): MainLine[] {
  const { row } = enchantment(piece)
  const added = new Map<string, unknown>(shownOf(row?.magic, row?.magicPars))
  const shown = ownAttributes(piece.row, 'mainAttr').filter(([id]) => isShown(piece, id))
  const all = new Map<string, unknown>(shown)
  for (const [id, value] of added) all.set(id, all.has(id) ? add(all.get(id), value) : value)
  return [...all].map(attribute => {
    const [id] = attribute
    return { text: joined(attribute), enchanted: added.has(id) ? `+${amountOf([id, added.get(id)])}` : '' }
  })
}

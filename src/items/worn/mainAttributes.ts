// What a piece gives first of all, with what its slot was enchanted to.

import { MagicManager } from '../../core/MagicManager'
import { round } from '../../core/numbers'
import { ItemIndex } from '../things/ItemConst'
import { amountOf, joined, ownAttributes, rangeOf, shownOf } from './attributes'
import { getFumoCfg, slotLevel } from './levels'
import type { Piece } from './piece'

export interface MainLine {
  text: string
  /** The part that enchanting has in it. */
  more: string
}

const PRECISE = 6
function plus(one: unknown, other: unknown): unknown {
  const [a, b] = [rangeOf(one), rangeOf(other)]
  const [least, most] = [round(a[0] + b[0], PRECISE), round(a[1] + b[1], PRECISE)]
  return least === most ? least : [least, most]
}

/** Levels belong to the player's own slots. */
export const levelOf = (kind: Parameters<typeof slotLevel>[0], { isOther, posX, posY }: Piece): number =>
  isOther || posX < 0 ? 0 : slotLevel(kind, posX, posY)

export function enchantment(piece: Piece): { label: string; row: ReturnType<typeof getFumoCfg> } {
  const level = levelOf('jinglianList', piece)
  if (level <= 0) return { label: '', row: undefined }
  const name = piece.posX === ItemIndex.lingbao ? '炼宝' : '附魔'
  return { label: `(${name}${level}级)`, row: getFumoCfg(piece.posX, piece.posY, level) }
}

/** The player sees the attack of his own job, and that of a weapon which is for another one. */
const isTold = ({ row: { needJob } }: Piece, id: string): boolean =>
  MagicManager.isShowMagicId(id) || (needJob !== undefined && id === MagicManager.jobAttIds[needJob])

export function mainAttributes(piece: Piece): MainLine[] {
  const { row } = enchantment(piece)
  const added = new Map<string, unknown>(shownOf(row?.magic, row?.magicPars))
  const own = ownAttributes(piece.row, 'mainAttr').filter(([id]) => isTold(piece, id))
  const all = new Map<string, unknown>(own)
  for (const [id, value] of added) all.set(id, all.has(id) ? plus(all.get(id), value) : value)
  return [...all].map(attribute => {
    const [id] = attribute
    return { text: joined(attribute), more: added.has(id) ? `+${amountOf([id, added.get(id)])}` : '' }
  })
}

// The part of an item's tip about its set: the pieces, the bonuses, and which of them the player has reached.
import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { ItemIndex } from '../things/ItemConst'
import { END } from '../worn/attributes'
import type { Piece } from '../worn/piece'
import { showZengFuInfo } from './amplification'
import { showShenQuanSuitInfo, showShenZhuangInfo } from './levelSuits'
import { showLingBaoSuit, showNormalSuit, showVereDiSuit } from './pieceSuits'
import {
  shouNeZhaSuitInfo,
  shouShengShouSuitInfo,
  showOldMoBingSuitInfo,
  showOldShenbingSuitInfo,
} from './stageSuits'

const families = new Map<number, (piece: Piece) => string>([
  [ItemIndex.shenQuan, showShenQuanSuitInfo],
  [ItemIndex.oldshenbing, showOldShenbingSuitInfo],
  [ItemIndex.oldmobing, showOldMoBingSuitInfo],
  [ItemIndex.shengshou, shouShengShouSuitInfo],
  [ItemIndex.nezhaEquip, shouNeZhaSuitInfo],
  [ItemIndex.vereDiEquip, showVereDiSuit],
  [ItemIndex.lingbao, showLingBaoSuit],
])

/** The text about the piece's sets and amplifications; empty if there is none. */
export function showSuitInfo(piece: Piece): string {
  const { posX, row } = piece
  // Pangu's gear is amplified by another piece, so that the tip says so before it is worn, too
  const isAmplified =
    posX === ItemIndex.equip || posX === ItemIndex.vereDiEquip || row.otherIndex === ItemIndex.panguPageEquip
  const parts = [isAmplified ? showZengFuInfo(piece) : '']
  // divine pieces (神装) belong to no set
  if (posX !== ItemIndex.shenzhuang) {
    const family = families.get(row.otherIndex)
    if (family) parts.push(family(piece))
    else parts.push(showNormalSuit(piece), showShenZhuangInfo(piece))
  }
  const text = parts
    .filter(Boolean)
    .map(part => (part.endsWith(END) ? part : part + END))
    .join('')
  return text && HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
}

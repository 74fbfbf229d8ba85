// The text in the tip of a piece of equipment, below its name.
import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { showZengFuInfo } from '../sets/amplification'
import { ItemIndex } from '../things/ItemConst'
import { END } from '../worn/attributes'
import { enchantment, type MainLine, mainAttributes } from '../worn/mainAttributes'
import type { Piece } from '../worn/piece'
import {
  showJueXingiInfo,
  showRareAttr,
  showShengshouAttr,
  showSpecialAttr,
  showStrengInfo,
  showTianDiInfo,
  showZhuZaiInfo,
  specalShow,
} from './bonuses'
import {
  divineEntries,
  divineMain,
  type Entry,
  gemText,
  showLieMingAttr,
  showQiLingAttr,
  showShenQuanAttr,
  starLine,
} from './specialPieces'
import { insuranceText, showGetWay, showStateInfo } from './stateText'

export interface EquipText {
  /** The label of its enchantment, like "(附魔3级)". */
  enchanted: string
  /** The stars of a divine piece, as pictures; empty for others. */
  stars: string
  main: MainLine[]
  /** The text below the main attributes. */
  content: string
  /** The random attributes of a divine piece. */
  entries: Entry[]
  /** The text below the entries. */
  content2: string
}

const { equip, equipLieMing, qiling, shenQuan, shenshou, shengqi, shenzhuang } = ItemIndex
const { tianDiEquip, vereDiEquip, xingzuoEquip, xiongshou } = ItemIndex

export function equipText(piece: Piece): EquipText {
  const { row } = piece
  const { typeMain } = row
  const isDivine = typeMain === shenzhuang
  const parts: string[] = []
  /** Adds a part of the text if it applies to such pieces. */
  const add = (applies: boolean, part: (piece: Piece) => string) => applies && parts.push(part(piece))

  // divine authority, divine pieces, destinies and spirits have main attributes of their own, and no levels of slots
  const isPlain = ![shenQuan, shenzhuang, equipLieMing, qiling].includes(typeMain)
  const entries = isDivine ? divineEntries(piece) : []
  add(typeMain === shenQuan, showShenQuanAttr)
  add(isDivine, divineMain)
  add(typeMain === equipLieMing, showLieMingAttr)
  add(typeMain === qiling, showQiLingAttr)
  add(isPlain, showRareAttr)
  add(isPlain, showStrengInfo)
  add(typeMain === shenshou || typeMain === xiongshou, showShengshouAttr)
  parts.push(specalShow(piece))
  add(!isDivine, showSpecialAttr)
  // other gear has its amplification next to the tip, above its set (`showSuitInfo`)
  add(typeMain === xingzuoEquip, showZengFuInfo)
  add(typeMain === equip || typeMain === vereDiEquip, showZhuZaiInfo)
  add(row.otherIndex === tianDiEquip, showTianDiInfo)
  // pieces that only picture a level of a holy artifact have the same `typeMain`, but no slot that can awaken
  add(row.otherIndex === shengqi, showJueXingiInfo)
  if (entries.length) parts.push(END + HtmlUtils.setColor('[词条属性]', COLOR_CONST.GETWAY))

  const origin = showStateInfo(piece) + showGetWay(piece)
  return {
    enchanted: isPlain ? enchantment(piece).label : '',
    stars: isDivine ? starLine(piece) : '',
    main: isPlain ? mainAttributes(piece) : [],
    content: parts.join('') + (isDivine ? '' : origin) + insuranceText(piece),
    entries,
    content2: isDivine ? gemText(piece) + origin : '',
  }
}

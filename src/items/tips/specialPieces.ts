// Texts about special equipment: divine authority (神权), divine pieces (神装), destinies (命格) and spirits (器灵).
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, EquipMagicType } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MagicManager } from '../../core/MagicManager'
import { vereDiManager } from '../../needs/vereDiManager'
import { getItemRichName } from '../things/names'
import {
  type Attribute,
  attributesOf,
  END,
  joined,
  lines,
  ownAttributes,
  shownOf,
  title,
} from '../worn/attributes'
import type { Piece } from '../worn/piece'

const { GREEN, ORANGE, RED, WHITE } = COLOR_CONST

/** What a piece of divine authority gives at the level of its slot. */
export function showShenQuanAttr({ row }: Piece): string {
  const activated = DataAPI.getShenQuanDataByPos(row.putSpace, { atLeast1: true })
  return activated ? lines(shownOf(activated.magic, activated.magicPars)) + END : ''
}

// ---- divine pieces (神装) ----

/** A random attribute, in a colour that shows how good it is. */
export interface Entry {
  text: string
  color: string
  /** The effect around the text; 0 for none. */
  effect: number
}

/** The most stars of a divine piece. */
const STARS = 9
/** The effects around entries, by their colour. */
const effects = new Map<string, number>([
  [ORANGE, 39],
  [RED, 40],
])
/** The colours of random attributes, by their type; others are red. */
const grades = new Map<number, string>([
  [EquipMagicType.ShenZhuangBaseMagic, GREEN],
  [EquipMagicType.ShenZhuangRateMagic, ORANGE],
])

const starOf = ({ row, item }: Piece): number => row.star || item.star || 0

/** The stars of the piece as pictures: those that it has are bright. */
export const starLine = (piece: Piece): string =>
  Array.from(
    { length: STARS },
    (_, i) => `<img src='com_start${i < starOf(piece) ? 1 : 0}' align=center/>`,
  ).join('')

const randomAttributes = ({ item }: Piece): [kind: number, attribute: Attribute][] =>
  (item.randomMagics ?? []).map(({ type, attribute, amount }) => [type, [attribute, amount]])

/** The random attributes of one type. */
export const randomOfType = (piece: Piece, kind: EquipMagicType): Attribute[] =>
  randomAttributes(piece).flatMap(([type, attribute]) => (type === kind ? [attribute] : []))

/** The main attributes: those of the row if it has any, else random ones. */
export function divineMain(piece: Piece): string {
  const fixed = piece.row.mainAttr_0 ? ownAttributes(piece.row, 'mainAttr') : undefined
  return lines(fixed ?? randomOfType(piece, EquipMagicType.ShenZhuangStarMagic))
}

/** The other attributes: those of the row if it has any, else random ones. */
export function divineEntries(piece: Piece): Entry[] {
  const magicRowOf = ([id]: Attribute) => MagicManager.getMagicCfgById(id)
  const entries: [Attribute, color: string][] = piece.row.otherAttr_0
    ? ownAttributes(piece.row, 'otherAttr').map(attribute => [
        attribute,
        magicRowOf(attribute)?.shenzhuangColor ?? GREEN,
      ])
    : randomAttributes(piece)
        .filter(([kind]) => kind > EquipMagicType.ShenZhuangStarMagic)
        .map(([kind, attribute]) => [attribute, grades.get(kind) ?? RED])
  return entries
    .filter(([attribute]) => magicRowOf(attribute))
    .map(([attribute, color]) => ({
      text: `${starOf(piece)}星  ${joined(attribute, ':')}`,
      color,
      effect: effects.get(color) ?? 0,
    }))
}

/** The line about the gem, which only pieces with enough stars can hold. */
export function gemText({ item }: Piece): string {
  if ((item.star ?? 0) < DataManager.getGlobalInt('shenzhuangStar')) return ''
  const state = (picture: string, label: string) =>
    HtmlUtils.setColor(`<img src="${picture}" align=center/>${label}`, GREEN)
  let text = state('tips_gem0', '可打孔')
  const hasHole = item.bore === 1
  if (hasHole) text = item.gemId ? gem(item.gemId) : state('tips_gem1', '未镶嵌')
  return title('[宝石属性]') + text + END
}
function gem(id: string): string {
  const row = DataManager.getData('GemCfg', id)
  const effect = row?.magics?.length
    ? lines(attributesOf(row.magics, row.magicsPars))
    : DataManager.getData('BuffWordsCfg', row?.buffId ?? '')?.desc2
  return `<img src="tips_gem2" align=top offset=15/>${getItemRichName(id)}${END}${effect ?? ''}`
}

// ---- destinies (命格) and spirits (器灵) ----

export function showLieMingAttr({ row, item }: Piece): string {
  const level = DataManager.getData('LieMingUpgradeCfg', `${row.itemId}_${item.lv || row.itemLv}`)
  if (!level) return ''
  const experience = `吞噬可获得${HtmlUtils.setColor(level.tsexp ?? 0, '#64ea1a')}经验`
  const attributes = lines(attributesOf(level.magic, level.magicPars)) + END
  return HtmlUtils.setColor(title('[命格属性]') + attributes + title('[吞噬经验]') + experience, WHITE)
}

export function showQiLingAttr({ item }: Piece): string {
  const level = vereDiManager.getQLCfgByItem(item)
  if (!level) return ''
  const attributes = lines(attributesOf(level.magics, level.magicsPars)) + END
  const special = title('[特殊属性]') + lines(attributesOf(level.specialMagics, level.specialMagicsPars))
  const skill = level.skillDesc ? END + title('[特殊技能]') + level.skillDesc : ''
  return HtmlUtils.setColor(attributes + special + skill, WHITE)
}

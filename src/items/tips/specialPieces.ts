// Pieces that aren't told of by their attributes alone: those of divine power, divine pieces, destinies and spirits.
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

export function showShenQuanAttr({ row }: Piece): string {
  const place = DataAPI.getShenQuanDataByPos(row.putSpace, { atLeast1: true })
  return place ? lines(shownOf(place.magic, place.magicPars)) + END : ''
}

// ---- divine pieces ----

/** An attribute that was rolled, in a colour that tells how good it is. */
export interface Entry {
  text: string
  color: string
  /** The effect around it; 0 for none. */
  effect: number
}

const STARS = 9
const effects = new Map<string, number>([
  [ORANGE, 39],
  [RED, 40],
])
const grades = new Map<number, string>([
  [EquipMagicType.ShenZhuangBaseMagic, GREEN],
  [EquipMagicType.ShenZhuangRateMagic, ORANGE],
])

const starOf = ({ row, item }: Piece): number => row.star || item.star || 0

export const starLine = (piece: Piece): string =>
  Array.from(
    { length: STARS },
    (_, i) => `<img src='com_start${i < starOf(piece) ? 1 : 0}' align=center/>`,
  ).join('')

const rolled = ({ item }: Piece): [kind: number, attribute: Attribute][] =>
  (item.randomMagics ?? []).map(({ type, attribute, amount }) => [type, [attribute, amount]])

/** The random attributes of a kind. */
export const rolledOf = (piece: Piece, kind: EquipMagicType): Attribute[] =>
  rolled(piece).flatMap(([own, attribute]) => (own === kind ? [attribute] : []))

/** What its row fixes goes before what was rolled. */
export function divineMain(piece: Piece): string {
  const fixed = piece.row.mainAttr_0 ? ownAttributes(piece.row, 'mainAttr') : undefined
  return lines(fixed ?? rolledOf(piece, EquipMagicType.ShenZhuangStarMagic))
}

export function divineEntries(piece: Piece): Entry[] {
  const known = ([id]: Attribute) => MagicManager.getMagicCfgById(id)
  const entries: [Attribute, color: string][] = piece.row.otherAttr_0
    ? ownAttributes(piece.row, 'otherAttr').map(one => [one, known(one)?.shenzhuangColor ?? GREEN])
    : rolled(piece)
        .filter(([kind]) => kind > EquipMagicType.ShenZhuangStarMagic)
        .map(([kind, one]) => [one, grades.get(kind) ?? RED])
  return entries
    .filter(([one]) => known(one))
    .map(([one, color]) => ({
      text: `${starOf(piece)}星  ${joined(one, ':')}`,
      color,
      effect: effects.get(color) ?? 0,
    }))
}

/** The gem that it holds, or could hold, once it has enough stars. */
export function gemText({ item }: Piece): string {
  if ((item.star ?? 0) < DataManager.getGlobalInt('shenzhuangStar')) return ''
  const state = (picture: string, text: string) =>
    HtmlUtils.setColor(`<img src="${picture}" align=center/>${text}`, GREEN)
  let text = state('tips_gem0', '可打孔')
  if (item.bore === 1) text = item.gemId ? gem(item.gemId) : state('tips_gem1', '未镶嵌')
  return title('[宝石属性]') + text + END
}
function gem(id: string): string {
  const row = DataManager.getData('GemCfg', id)
  const gives = row?.magics?.length
    ? lines(attributesOf(row.magics, row.magicsPars))
    : DataManager.getData('BuffWordsCfg', row?.buffId ?? '')?.desc2
  return `<img src="tips_gem2" align=top offset=15/>${getItemRichName(id)}${END}${gives ?? ''}`
}

// ---- destinies and spirits ----

export function showLieMingAttr({ row, item }: Piece): string {
  const level = DataManager.getData('LieMingUpgradeCfg', `${row.itemId}_${item.lv || row.itemLv}`)
  if (!level) return ''
  const food = `吞噬可获得${HtmlUtils.setColor(level.tsexp ?? 0, '#64ea1a')}经验`
  const gives = lines(attributesOf(level.magic, level.magicPars)) + END
  return HtmlUtils.setColor(title('[命格属性]') + gives + title('[吞噬经验]') + food, WHITE)
}

export function showQiLingAttr({ item }: Piece): string {
  const level = vereDiManager.getQLCfgByItem(item)
  if (!level) return ''
  const own = lines(attributesOf(level.magics, level.magicsPars)) + END
  const special = title('[特殊属性]') + lines(attributesOf(level.specialMagics, level.specialMagicsPars))
  const skill = level.skillDesc ? END + title('[特殊技能]') + level.skillDesc : ''
  return HtmlUtils.setColor(own + special + skill, WHITE)
}

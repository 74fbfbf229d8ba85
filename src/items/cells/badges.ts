// The badges in the corners of an item's cell.
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import { UNITS } from '../../engine/page/digitSheet'
import { vereDiManager } from '../../needs/vereDiManager'
import type { EquipRow } from '../tables'
import { ItemIndex } from '../things/ItemConst'
import { getEquipConfigById, isEquipment, itemRow } from '../things/rows'
import type { ShownItem } from '../things/stock'

/** A text at the right, and names of pictures for the corners. */
interface Badges {
  text?: string
  rightTop?: string
  leftTop?: string
  leftBottom?: string
}

/** The picture "limited time" (限时). */
const LIMITED_TIME = 'com_cell_xianshi'

// A badge in a table is a text or the name of a picture. Texts have an "@", or a number with the letter of its unit,
// such as "3j" (see `UNITS`). Items have more units than gear, and texts like "-j" and "d12l", too.
const isTextOfItem = (badge: string): boolean => /^(\d+|-)[zjpxygl]|^d+\d+l|@/.test(badge)
const isTextOfGear = (badge: string): boolean => /^\d+[zjpg]|@/.test(badge)

/** The badges of an item or a piece of equipment. */
export function badgesOf(item: ShownItem): Badges {
  const gear = isEquipment(item.id) ? getEquipConfigById(item.id) : undefined
  if (gear) return badgesOfGear(gear, item)
  const { iconCount, iconRight } = itemRow(item.id) ?? {}
  if (iconCount) return { text: iconCount }
  if (!iconRight) return {}
  if (isTextOfItem(iconRight)) return { text: iconRight }
  return iconRight === LIMITED_TIME ? { rightTop: iconRight } : { leftTop: iconRight }
}

function badgesOfGear(row: EquipRow, item: ShownItem): Badges {
  switch (row.typeMain) {
    case ItemIndex.shenQuan:
      return { text: `${DataAPI.getShenQuanLevelByCfgPos(row.putSpace)}j` }
    case ItemIndex.shenzhuang: {
      const star = row.star || item.star || 0
      const badges: Badges = {}
      if (star) badges.leftBottom = `com_${star}`
      if (star > 1) badges.leftTop = `font_lv${star}`
      return badges
    }
    case ItemIndex.equipLieMing:
      return cornerFor(DataManager.getData('LieMingUpgradeCfg', `${row.itemId}_${item.lv}`)?.iconRight)
    case ItemIndex.qiling:
      return cornerFor(vereDiManager.getQLCfgByItem(item)?.iconRight)
    default:
      return cornerFor(row.iconRight || (row.needZSLv ? `${row.needZSLv}z` : ''))
  }
}

/** The badge of a piece: a text, or a picture whose name says in which corner it is. */
function cornerFor(badge: string | undefined): Badges {
  if (!badge) return {}
  if (isTextOfGear(badge)) return { text: badge }
  return badge.includes('font') ? { leftTop: badge } : { rightTop: badge }
}

const units: Record<string, string> = { ...UNITS, '@': '' }
/** Replaces the letters that stand for units in the tables by the units. */
export const withUnits = (text: string): string => text.replace(/[a-z@]/g, letter => units[letter] ?? letter)

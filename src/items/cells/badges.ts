// The signs in the corners of an item's slot.
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import { UNITS } from '../../engine/page/digitSheet'
import { vereDiManager } from '../../needs/vereDiManager'
import type { EquipRow } from '../tables'
import { ItemIndex } from '../things/ItemConst'
import { getEquipConfigById, isEquipment, itemRow } from '../things/rows'
import type { ShownItem } from '../things/stock'

/** A text at the right, or pictures by their names. */
interface Badges {
  text?: string
  rightTop?: string
  leftTop?: string
  leftBottom?: string
}

const LIMITED = 'com_cell_xianshi'

export function badgesOf(item: ShownItem): Badges {
  const gear = isEquipment(item.id) ? getEquipConfigById(item.id) : undefined
  if (gear) return ofEquip(gear, item)
  const { iconCount, iconRight } = itemRow(item.id) ?? {}
  if (iconCount) return { text: iconCount }
  if (!iconRight) return {}
  if (/^(\d+|-)[zjpxygl]|^d+\d+l|@/.test(iconRight)) return { text: iconRight }
  return iconRight === LIMITED ? { rightTop: iconRight } : { leftTop: iconRight }
}

function ofEquip(row: EquipRow, item: ShownItem): Badges {
  switch (row.typeMain) {
    case ItemIndex.shenQuan:
      return { text: `${DataAPI.getShenQuanLevelByCfgPos(row.putSpace)}j` }
    case ItemIndex.shenzhuang: {
      const star = row.star || item.star || 0
      return { ...(star && { leftBottom: `com_${star}` }), ...(star > 1 && { leftTop: `font_lv${star}` }) }
    }
    case ItemIndex.equipLieMing:
      return place(DataManager.getData('LieMingUpgradeCfg', `${row.itemId}_${item.lv}`)?.iconRight)
    case ItemIndex.qiling:
      return place(vereDiManager.getQLCfgByItem(item)?.iconRight)
    default:
      return place(row.iconRight || (row.needZSLv ? `${row.needZSLv}z` : ''))
  }
}

function place(badge: string | undefined): Badges {
  if (!badge) return {}
  if (/^\d+[zjpg]|@/.test(badge)) return { text: badge }
  return badge.includes('font') ? { leftTop: badge } : { rightTop: badge }
}

const units: Record<string, string> = { ...UNITS, '@': '' }
/** Tables write units as letters. */
export const inWords = (text: string): string => text.replace(/[a-z@]/g, letter => units[letter] ?? letter)

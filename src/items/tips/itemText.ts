// The text in the tip of an item, below its name.
import { COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { HtmlUtils } from '../../core/HtmlUtils'
import { ownedText } from '../things/ours'
import { type Id, itemRow, rowIdOf } from '../things/rows'
import { type ShownItem, stock } from '../things/stock'
import { END } from '../worn/attributes'
import { itemState } from './stateText'

const { DEFAULT_MAIN, GREEN, RED } = COLOR_CONST

/** Items that store experience. */
const EXPERIENCE_STORES = ['302701', '302711']

export function itemText(item: ShownItem): string {
  const row = itemRow(item.id)
  if (!row) return ''
  const lines: [text: string | undefined, color: string][] = [
    [usesText(item.id), '#64ea1a'],
    [storedText(item), DEFAULT_MAIN],
    [row.desc, '#fff4e4'],
    [row.desc2, '#fff4e4'],
    [ownedText(item), GREEN],
    [row.getWay, '#00b0ff'],
  ]
  const coloured = lines.flatMap(([text, color]) => (text ? HtmlUtils.setColor(text, color) + END : []))
  return coloured.join('') + itemState(item)
}

/** How often the player has used the item, if its uses are limited. */
function usesText(id: Id): string | undefined {
  const { typeTwo = 0, typeTwoTimes = 0, foreverTimes = 0 } = itemRow(id) ?? {}
  if (typeTwoTimes > 0)
    return format(Lang.txt_tips_usenum, stock.itemTypeUseCount[typeTwo] ?? 0, typeTwoTimes)
  if (foreverTimes > 0)
    return format(Lang.txt_tips_usenum1, stock.itemUseCountMap[rowIdOf(id)] ?? 0, foreverTimes)
  return undefined
}

/** How much experience is stored in the item. */
function storedText({ id, realId, currentExp = 0 }: ShownItem): string | undefined {
  if (!realId || !EXPERIENCE_STORES.includes(String(id))) return undefined
  const { needExp = 0 } = itemRow(id) ?? {}
  return format(Lang.com_tips4, currentExp >= needExp ? GREEN : RED, currentExp, needExp)
}

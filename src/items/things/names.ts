// Names of items as rich text.
import { QUALITY_COLOR } from '../../config/constants'
import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyLog } from '../../core/MyLog'
import { checkItemEnough } from './queries'
import { getCfgById, getItemName, type Id } from './rows'

export const getItemColor = (id: Id): string => QUALITY_COLOR[getCfgById(id)?.quality ?? -1] ?? '#ffffff'

interface NameOptions {
  /** A tap on the name shows the item's tip. */
  asLink?: boolean
  /** The name is red if the item isn't in the bag; otherwise it has the colour of its quality. */
  byOwnership?: boolean
  count?: Id
}

/** An item's name in its colour. The id may be followed by a count: "290001,3". */
export function getItemRichName(
  idAndCount: Id,
  { asLink = false, byOwnership = false, count = 0 }: NameOptions = {},
): string {
  const [id = '', shownCount = count] = String(idAndCount).split(',')
  const row = getCfgById(id)
  if (!row) {
    MyLog.error('getItemRichName 不存在物品id：', id)
    return id
  }
  const colorOfOwnership = () => (checkItemEnough(id) ? COLOR_CONST.DEFAULT_MAIN : COLOR_CONST.RED)
  const color = byOwnership ? colorOfOwnership() : getItemColor(id)
  const name = getItemName(id) + (Number(shownCount) ? `x${shownCount}` : '')
  return asLink ? HtmlUtils.addItemTipsHtml(row.itemId, name, color) : HtmlUtils.setColor(name, color)
}

/** The name of another player's piece, as a link that asks the server for its details. */
export function getShenZhuangRichName(id: Id, realId: string, playerId: string): string {
  const row = getCfgById(id)
  if (!row) return ''
  const text = HtmlUtils.setColor(row.name, getItemColor(id))
  const piece = { type: 'shenZhuangTips', data: { realId, id, playerId } }
  return HtmlUtils.addClick(piece, HtmlUtils.addUnderline(text))
}

/** The names of the items that something costs, with their counts. */
export const formatCostToRichText = (costs: readonly (readonly [Id, Id])[]): string =>
  costs.map(([id, count]) => getItemRichName(id, { count })).join(' ')

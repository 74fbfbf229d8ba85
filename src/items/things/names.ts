// Names of items as rich text.
import { QUALITY_COLOR } from '../../config/constants'
import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MyLog } from '../../core/MyLog'
import { checkItemEnough } from './queries'
import { getCfgById, getItemName, type Id } from './rows'

export const getItemColor = (id: Id): string => QUALITY_COLOR[getCfgById(id)?.quality ?? -1] ?? '#ffffff'

interface NameOptions {
  /** A tap shows the item's tip. */
  asLink?: boolean
  /** What isn't in the bag is red, instead of the colour of its quality. */
  byOwnership?: boolean
  count?: Id
}

/** The id may bring a count: "290001,3". */
export function getItemRichName(
  idAndCount: Id,
  { asLink = false, byOwnership = false, count = 0 }: NameOptions = {},
): string {
  const [id = '', given = count] = String(idAndCount).split(',')
  const row = getCfgById(id)
  if (!row) {
    MyLog.error('getItemRichName 不存在物品id：', id)
    return id
  }
  const owned = () => (checkItemEnough(id) ? COLOR_CONST.DEFAULT_MAIN : COLOR_CONST.RED)
  const color = byOwnership ? owned() : getItemColor(id)
  const name = getItemName(id) + (Number(given) ? `x${given}` : '')
  return asLink ? HtmlUtils.addItemTipsHtml(row.itemId, name, color) : HtmlUtils.setColor(name, color)
}

/** A piece that only the server knows: a link that asks for it. */
export function getShenZhuangRichName(id: Id, realId: string, playerId: string): string {
  const row = getCfgById(id)
  if (!row) return ''
  const text = HtmlUtils.setColor(row.name, getItemColor(id))
  const piece = { type: 'shenZhuangTips', data: { realId, id, playerId } }
  return HtmlUtils.addClick(piece, HtmlUtils.addUnderline(text))
}

export const formatCostToRichText = (costs: readonly (readonly [Id, Id])[]): string =>
  costs.map(([id, count]) => getItemRichName(id, { count })).join(' ')

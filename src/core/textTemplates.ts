import { DataManager } from '../config/DataManager'
import { Lang, langOf } from '../config/Lang'
import { itemManager } from '../needs/itemManager'
import { DateUtils, TimeDisplay } from './DateUtils'
import { HtmlUtils } from './HtmlUtils'
import { getRealName } from './playerNames'

// The result is markup: what the server or a player wrote is escaped, what the tables and items say is not.
const plain = HtmlUtils.escape

const itemName = (entry: string): string => {
  const [id = '', count] = entry.split('~')
  const name = itemManager.getItemRichName(plain(id))
  return count === undefined ? name : `${name}*${plain(count)}`
}

function itemNames(value: string): string {
  if (value === 'null') return '无'
  const entries = value.includes('%[') ? value.slice(2, -1).split(',') : value.split(';')
  return entries.filter(Boolean).map(itemName).join('、')
}

/** What becomes of the value of `name{p{0}}`. */
const fillers: Record<string, (value: string) => string> = {
  chrName: name => plain(getRealName(name)),
  lingtu: number => langOf(`lingtu_${number}`),
  familyName: plain,
  bangPaiTitle: index => Lang.familyTitle[Number(index) || 0] ?? '',
  gongshaTitle: office => langOf(`pc_hczb_${Number(office) + 29}`),
  monsterName: id =>
    DataManager.getData('MonsterCfg', id)?.name ?? DataManager.getData('CollectCfg', id)?.name ?? '',
  buffName: id => DataManager.getData('BuffWordsCfg', id)?.name ?? plain(id),
  titleName: id => DataManager.getData('TitleCfg', id)?.name ?? plain(id),
  mapName: id => DataManager.getData('MapCfg', id)?.name ?? '',
  point: cell => `[${cell.split('~').map(plain).join(',')}]`,
  itemName: itemNames,
  itemLink: id => itemManager.getItemRichName(plain(id), { asLink: true, byOwnership: true }),
  itemLink2: id => itemManager.getItemRichName(plain(id), { asLink: true }),
  itemList: ids =>
    ids
      .split(';')
      .filter(Boolean)
      .map(id => itemManager.getItemRichName(plain(id), { asLink: true }))
      .join('、'),
  shenZhuangItem: value => {
    const [id = '', realId = '', playerId = ''] = value.split(';')
    return itemManager.getShenZhuangRichName(plain(id), realId, playerId)
  },
  fashion: id => DataManager.getData('FashionCfg', id)?.showName ?? '',
  zslv: plain,
  time: moment => DateUtils.formatTime2Date(Number(moment) || 0),
  time2: span => DateUtils.formatLeftTime(Number(span) || 0, TimeDisplay.Display_Max),
}

const placeholder = new RegExp(
  `(${Object.keys(fillers).join('|')})\\{p\\{(\\d+)\\}\\}|p\\{(\\d+)\\}|pubAttack`,
  'g',
)

/**
 * Fills the placeholders `p{0}` and `name{p{0}}` of a text that the server or a design table wrote. The template
 * is read once, so a value that looks like a placeholder stays what it is. Without values the text is returned
 * as it came.
 */
export function parseText(text: string, values?: readonly unknown[] | null): string {
  if (!values) return text
  let attackNamed = false
  return (text ?? '').replace(placeholder, (whole, name?: string, named?: string, bare?: string) => {
    const value = String(values[Number(named ?? bare)] ?? '')
    if (name) return fillers[name]?.(value) ?? ''
    if (bare) return plain(value)
    if (attackNamed) return whole
    attackNamed = true
    return '攻击'
  })
}

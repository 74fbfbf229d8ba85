import { DataManager } from '../config/DataManager'
import { Lang, langOf } from '../config/Lang'
import { itemManager } from '../needs/itemManager'
import { DateUtils, TimeDisplay } from './DateUtils'
import { HtmlUtils } from './HtmlUtils'
import { getRealName } from './playerNames'

// The result is markup. Texts from the server or from players are escaped; texts from tables and items are not.
const escapeText = HtmlUtils.escape

const itemName = (entry: string): string => {
  const [id = '', count] = entry.split('~')
  const name = itemManager.getItemRichName(escapeText(id))
  return count === undefined ? name : `${name}*${escapeText(count)}`
}

/** The names of several items, given as "20001~5;20002" or "%[20001~5,20002]": ids with their counts. */
function itemNames(value: string): string {
  if (value === 'null') return '无'
  const entries = value.includes('%[') ? value.slice(2, -1).split(',') : value.split(';')
  return entries.filter(Boolean).map(itemName).join('、')
}

/** The names of the city's offices are the texts from "pc_hczb_29" on, which is the name of office 0. */
const FIRST_OFFICE_TEXT = 29

/** Replaces the value of a placeholder `name{p{0}}` by the text to show, by the placeholder's name. */
const fillers: Record<string, (value: string) => string> = {
  chrName: name => escapeText(getRealName(name)),
  lingtu: number => langOf(`lingtu_${number}`),
  familyName: escapeText,
  bangPaiTitle: index => Lang.familyTitle[Number(index) || 0] ?? '',
  gongshaTitle: office => langOf(`pc_hczb_${Number(office) + FIRST_OFFICE_TEXT}`),
  monsterName: id =>
    DataManager.getData('MonsterCfg', id)?.name ?? DataManager.getData('CollectCfg', id)?.name ?? '',
  buffName: id => DataManager.getData('BuffWordsCfg', id)?.name ?? escapeText(id),
  titleName: id => DataManager.getData('TitleCfg', id)?.name ?? escapeText(id),
  mapName: id => DataManager.getData('MapCfg', id)?.name ?? '',
  point: cell => `[${cell.split('~').map(escapeText).join(',')}]`,
  itemName: itemNames,
  itemLink: id => itemManager.getItemRichName(escapeText(id), { asLink: true, byOwnership: true }),
  itemLink2: id => itemManager.getItemRichName(escapeText(id), { asLink: true }),
  itemList: ids =>
    ids
      .split(';')
      .filter(Boolean)
      .map(id => itemManager.getItemRichName(escapeText(id), { asLink: true }))
      .join('、'),
  shenZhuangItem: value => {
    const [id = '', realId = '', playerId = ''] = value.split(';')
    return itemManager.getShenZhuangRichName(escapeText(id), realId, playerId)
  },
  fashion: id => DataManager.getData('FashionCfg', id)?.showName ?? '',
  zslv: escapeText,
  time: moment => DateUtils.formatTime2Date(Number(moment) || 0),
  time2: span => DateUtils.formatLeftTime(Number(span) || 0, TimeDisplay.Display_Max),
}

const placeholder = new RegExp(
  `(${Object.keys(fillers).join('|')})\\{p\\{(\\d+)\\}\\}|p\\{(\\d+)\\}|pubAttack`,
  'g',
)

/**
 * Fills the placeholders `p{0}` and `name{p{0}}` in a text from the server or a design table. It is done in one pass,
 * so a value that looks like a placeholder isn't filled itself. Without values, the text is returned unchanged. The
 * first word "pubAttack" becomes "攻击"; any further one is ordinary text.
 */
export function parseText(text: string, values?: readonly unknown[] | null): string {
  if (!values) return text
  let attackNamed = false
  return (text ?? '').replace(
    placeholder,
    (whole, name?: string, namedIndex?: string, bareIndex?: string) => {
      const value = String(values[Number(namedIndex ?? bareIndex)] ?? '')
      if (name) return fillers[name]?.(value) ?? ''
      if (bareIndex) return escapeText(value)
      if (attackNamed) return whole
      attackNamed = true
      return '攻击'
    },
  )
}

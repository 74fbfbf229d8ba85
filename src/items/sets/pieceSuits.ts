// Texts about sets whose bonuses depend on the number of pieces worn.
import { COLOR_CONST } from '../../config/enums'
import type { Row } from '../../config/tables'
import { HtmlUtils } from '../../core/HtmlUtils'
import { ItemIndex } from '../things/ItemConst'
import { placesOf } from '../things/pairs'
import { getItemInfo } from '../things/queries'
import { getEquipConfigById, getItemName } from '../things/rows'
import { stock } from '../things/stock'
import { END, joined, shownOf, title } from '../worn/attributes'
import type { Piece } from '../worn/piece'
import {
  getEquipBaseSuitDataByItemIds,
  getEquipSuitDataByItemIds,
  getLingBaoSuitDataByItemIds,
  getVereDiSuitDataByItemIds,
} from './queries'
import type { SuitRow } from './tables'

const { DEFAULT_MAIN, GRAY, GREEN } = COLOR_CONST
const GAP = '    '

/** Whether a piece of the set counts as worn, by the levels of the worn piece and of the listed one. */
type Counts = (worn: number, listed: number) => boolean
const atLeast: Counts = (worn, listed) => worn >= listed
const exactly: Counts = (worn, listed) => worn === listed

function isWorn(id: string, container: number, counts: Counts): boolean {
  const listed = getEquipConfigById(id)
  // a ring counts on either hand
  return (listed ? placesOf(listed) : []).some(place => {
    const row = getEquipConfigById(getItemInfo(place, container)?.id ?? '')
    return !!row && !!listed && counts(row.itemLv, listed.itemLv)
  })
}

/** The pieces' names in lines of `perLine`; `colorOf` shows whether a piece counts. */
function names(equips: readonly string[], perLine: number, colorOf: (id: string) => string): string {
  return equips
    .map((id, i) => {
      const isLast = (i + 1) % perLine === 0 || i === equips.length - 1
      return HtmlUtils.setColor(getItemName(id), colorOf(id)) + (isLast ? END : GAP)
    })
    .join('')
}

const countText = (count: number, needed: number): string =>
  count >= needed
    ? HtmlUtils.setColor(`(${needed}/${needed})`, GREEN)
    : HtmlUtils.setColor(`(${count}/${needed})`, GRAY)

function bonusText({ magic, magicPars, tipshideatt, desc }: SuitRow, isReached: boolean): string {
  const color = isReached ? GREEN : GRAY
  const lines = shownOf(magic, magicPars)
    .filter(([id]) => !tipshideatt?.includes(id))
    .map(attribute => HtmlUtils.setColor(joined(attribute), color) + END)
  const description = isReached ? desc : desc && HtmlUtils.setColor(desc, GRAY)
  return lines.join('') + (description ?? '')
}

interface Rules {
  counts: Counts
  /** How many pieces a stage needs. Sets with a headline over their stages always need their `suitType`. */
  needs(row: SuitRow): number
}

function suitText(suits: readonly SuitRow[], container: number, { counts, needs }: Rules): string {
  const [first] = suits
  if (!first || !stock.itemsInfo[container]) return ''
  const { equips, lineCount = 2, taozhuangzongcheng: headline } = first
  const count = equips.filter(id => isWorn(id, container, counts)).length
  const pieces = names(equips, lineCount, id => (isWorn(id, container, counts) ? GREEN : DEFAULT_MAIN))
  if (!headline)
    return (
      title(first.name, countText(count, needs(first))) +
      pieces +
      suits.map(row => bonusText(row, count >= needs(row))).join('')
    )
  const stages = suits.map(
    row => title(row.name, countText(count, row.suitType)) + bonusText(row, count >= row.suitType),
  )
  return title(headline) + pieces + stages.join('')
}

/** The text about the set of a piece that has no rules of its own. */
export function showNormalSuit({ row }: Piece): string {
  const { otherIndex, itemId } = row
  const suits =
    otherIndex === ItemIndex.equip
      ? getEquipBaseSuitDataByItemIds(itemId)
      : getEquipSuitDataByItemIds(itemId, otherIndex)
  return suitText(suits, otherIndex, { counts: atLeast, needs: ({ suitType }) => suitType })
}

/** The text about a set of gods and demons (神魔): only pieces of exactly the listed level count. */
export const showVereDiSuit = ({ row }: Piece): string =>
  suitText(getVereDiSuitDataByItemIds(row.itemId), ItemIndex.vereDiEquip, {
    counts: exactly,
    needs: ({ equips }) => equips.length,
  })

/** The text about a set of spirit treasures (灵宝); empty until the set is complete. */
export function showLingBaoSuit({ row }: Piece): string {
  const suit: Row<'EquipBaseSuitCfg'> | undefined = getLingBaoSuitDataByItemIds(row)
  if (!suit) return ''
  const { equips, name, lineCount = 2, illustrate = '' } = suit
  // two names in a line, since no such set has another `lineCount`
  const pieces = equips.map((id, i) => getItemName(id) + (i % lineCount ? END : GAP)).join('')
  return HtmlUtils.setColor(`${name}(${equips.length}/${equips.length})${END}${pieces}`, GREEN) + illustrate
}

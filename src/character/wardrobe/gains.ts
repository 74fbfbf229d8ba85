// The attributes of fashions and titles, of the whole wardrobe, and of sets.
import { TULONGDAO_ITEM_ID } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager, type Magics, type MagicValues } from '../../core/MagicManager'
import { MyUtils } from '../../core/MyUtils'
import { StringUtils } from '../../core/StringUtils'
import { ItemIndex } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import type { AttrEntry } from '../../ui/costs/AttrBaseComp'
import { ClothesPressManager as wardrobe } from './ClothesPressManager'

type FashionRow = Row<'FashionCfg'>
type TitleRow = Row<'TitleCfg'>
type SuitRow = Row<'FashionSuitCfg'>
type Gains = readonly [ids: Magics, values: MagicValues]

const NONE: Gains = [[], []]
/** The slot of the dragon slayer's blade (屠龙刀) among the holy artifacts. */
const BLADE_SLOT = 5

/** The attributes of a fashion at the player's star, or at the first one. */
export function gainsOfFashion(row: FashionRow): Gains {
  const { id = '', upgradeStar, itemid, magicAttr, magicAttrPars } = row
  const star =
    upgradeStar === 1 && wardrobe.getFashionDataById(id, GameAPI.me.getFashion(id)?.fashion_star ?? 0)
  if (star) return [star.magic, star.magicPars]
  // the fashion of this blade has the attributes of the real blade that the player wears
  if (upgradeStar !== 1 && String(itemid) === TULONGDAO_ITEM_ID) return gainsOfBlade()
  return [magicAttr, magicAttrPars]
}
function gainsOfBlade(): Gains {
  const blade = ItemManager.getItemInfo(BLADE_SLOT, ItemIndex.shengqi)
  const worn = DataManager.getData('EquipCfg', blade?.id ?? '')
  const columns = (['mainAttr_0', 'mainAttr_1', 'otherAttr_0', 'otherAttr_1'] as const).filter(
    column => worn?.[column],
  )
  return [columns.map(column => worn?.[column] ?? ''), columns.map(column => worn?.[`${column}Pars`] ?? 0)]
}

/** The attributes of a title at the player's star. */
export function gainsOfTitle({ id = '', upgradeStar, magic, magicPars }: TitleRow): Gains {
  if (upgradeStar !== 1) return [magic, magicPars]
  const star = wardrobe.getTitleDataById(id, GameAPI.me.getTitle(id)?.star ?? 0)
  return star ? [star.magic, star.magicPars] : NONE
}

/** The attributes as lines of text, each with its colour. */
export function linesOf([ids, values]: Gains): AttrEntry[] {
  const [shownIds, shownValues] = MagicManager.getNewMagicsAndPars(ids, values)
  return shownIds.flatMap((id, i) => {
    const [name, value = ''] = MagicManager.nameAndValue(id, shownValues[i])
    return value ? [{ name, value, sysColor: MagicManager.getMagicColorById(id) }] : []
  })
}

/** The sum of the attributes of all fashions and titles. Highlighted lines come last. */
export function totalGains(): AttrEntry[] {
  const { job, fashionMap, titleList } = GameAPI.me
  const sums = new Map<string, number | number[]>()
  const add = ([ids, values]: Gains, hidden: readonly string[] = []) => {
    for (const [i, id] of (ids ?? []).entries()) {
      if (hidden.includes(String(id))) continue
      const value = MagicManager.parseAttValue(values?.[i], job) as number | number[]
      sums.set(String(id), sum(sums.get(String(id)), value))
    }
  }
  for (const { id } of Object.values(fashionMap)) {
    const row = DataManager.getData('FashionCfg', id)
    if (row) add(gainsOfFashion(row))
  }
  for (const { id } of Object.values(titleList)) {
    const row = DataManager.getData('TitleCfg', id)
    if (row?.magic) add(gainsOfTitle(row), row.titlehideatt)
  }
  const lines = linesOf([[...sums.keys()], [...sums.values()]])
  const isPlain = ({ sysColor }: AttrEntry) => sysColor === COLOR_CONST.DEFAULT_MAIN
  return [...lines.filter(isPlain), ...lines.filter(line => !isPlain(line))]
}
function sum(a: number | number[] | undefined, b: number | number[]): number | number[] {
  const plus = (x: unknown, y: unknown) => MyUtils.GetPreciseDecimal((Number(x) || 0) + (Number(y) || 0))
  if (Array.isArray(b)) return b.map((part, i) => plus(Array.isArray(a) ? a[i] : a, part))
  return Array.isArray(a) ? a.map(part => plus(part, b)) : plus(a, b)
}

// ---- sets ----

/** The names of a set's pieces, and whether the player has them. */
export function piecesOf({ weapon, cloth, title }: SuitRow): { name: string; isOwned: boolean }[] {
  const { me } = GameAPI
  const fashions = [weapon, cloth].flatMap(id =>
    id ? [{ name: DataManager.getData('FashionCfg', id)?.showName ?? '', isOwned: !!me.getFashion(id) }] : [],
  )
  const name = DataManager.getData('TitleCfg', title)?.name ?? ''
  return title ? [...fashions, { name, isOwned: !!me.getTitle(title) }] : fashions
}

/** The description of a set's bonus, with its percentages at a level of the set. */
export function bonusText({ skilldesc = '', magicPars2 }: SuitRow, level: number): string {
  if (!magicPars2) return skilldesc
  const percentages = magicPars2.map(sharesByLevel => {
    // each entry is [star, share]
    const share = sharesByLevel[level]?.[1] ?? 0
    return `${MyUtils.numAccMul(100, share)}%`
  })
  // descriptions have places for four values at most: with more, the row doesn’t fit its description, and shows no text
  return percentages.length > 4 ? '' : StringUtils.formatStr(skilldesc, ...percentages)
}

// What the things in the wardrobe give: each, all together, and those that belong together.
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
import { ClothesPressManager as press } from './ClothesPressManager'

type FashionRow = Row<'FashionCfg'>
type TitleRow = Row<'TitleCfg'>
type SuitRow = Row<'FashionSuitCfg'>
type Gains = readonly [ids: Magics, values: MagicValues]

const NONE: Gains = [[], []]
const BLADE_SLOT = [ItemIndex.shengqi, 5] as const

/** At the star that the player has, or at the first. */
export function gainsOfFashion(row: FashionRow): Gains {
  const { id = '', upgradeStar, itemid, magicAttr, magicAttrPars } = row
  const star = upgradeStar === 1 && press.getFashionDataById(id, GameAPI.me.getFashion(id)?.fashion_star ?? 0)
  if (star) return [star.magic, star.magicPars]
  // that blade is worth what the player has made of the one that he wears
  if (upgradeStar !== 1 && String(itemid) === TULONGDAO_ITEM_ID) return gainsOfBlade()
  return [magicAttr, magicAttrPars]
}
function gainsOfBlade(): Gains {
  const worn = DataManager.getData(
    'EquipCfg',
    ItemManager.getItemInfo(BLADE_SLOT[1], BLADE_SLOT[0])?.id ?? '',
  )
  const columns = (['mainAttr_0', 'mainAttr_1', 'otherAttr_0', 'otherAttr_1'] as const).filter(
    at => worn?.[at],
  )
  return [columns.map(at => worn?.[at] ?? ''), columns.map(at => worn?.[`${at}Pars`] ?? 0)]
}

/** A title whose star has no row gives nothing. */
export function gainsOfTitle({ id = '', upgradeStar, magic, magicPars }: TitleRow): Gains {
  if (upgradeStar !== 1) return [magic, magicPars]
  const star = press.getTitleDataById(id, GameAPI.me.getTitle(id)?.star ?? 0)
  return star ? [star.magic, star.magicPars] : NONE
}

/** As lines with a colour each. */
export function linesOf([ids, values]: Gains): AttrEntry[] {
  const [shown, theirs] = MagicManager.getNewMagicsAndPars(ids, values)
  return shown.flatMap((id, i) => {
    const [name, value = ''] = MagicManager.nameAndValue(id, theirs[i])
    return value ? [{ name, value, sysColor: MagicManager.getMagicColorById(id) }] : []
  })
}

/** All that the player's fashions and titles give together; what stands out comes last. */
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

// ---- suits ----

/** The pieces of a suit by name, and whether the player has them. */
export function piecesOf({ weapon, cloth, title }: SuitRow): { name: string; isOwned: boolean }[] {
  const { me } = GameAPI
  const fashions = [weapon, cloth].flatMap(id =>
    id ? [{ name: DataManager.getData('FashionCfg', id)?.showName ?? '', isOwned: !!me.getFashion(id) }] : [],
  )
  const name = DataManager.getData('TitleCfg', title)?.name ?? ''
  return title ? [...fashions, { name, isOwned: !!me.getTitle(title) }] : fashions
}

/** The lowest star of the pieces; one that is missing has none. */
export const suitLevel = ({ weapon, cloth, title }: SuitRow): number =>
  Math.min(
    GameAPI.me.getFashion(cloth)?.fashion_star ?? 0,
    GameAPI.me.getFashion(weapon)?.fashion_star ?? 0,
    GameAPI.me.getTitle(title)?.star ?? 0,
  )

/** What a tier does, with its shares at a suit level written in. */
export function bonusText({ skilldesc = '', magicPars2 }: SuitRow, level: number): string {
  if (!magicPars2) return skilldesc
  const shares = magicPars2.map(byLevel => `${MyUtils.numAccMul(100, byLevel[level]?.[1] ?? 0)}%`)
  return shares.length > 4 ? '' : StringUtils.formatStr(skilldesc, ...shares)
}

import { ATT } from '../../config/ATT'
import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { all, type Id, rows } from '../../core/rowQueries'
import { canStep } from '../../cultivation/growth/growing'
import { ItemManager } from '../../items/things/ItemManager'
import { crown, titleStars } from '../titles/tracks'
import type { StarRow } from './tables'
import { fashionStars } from './tracks'

type FashionRow = Row<'FashionCfg'>
type TitleRow = Row<'TitleCfg'>

/** The common columns of fashions and titles. */
interface Piece {
  id?: Id
  itemid?: Id
  upgradeStar?: 0 | 1
}

/** The `type` of a fashion: what it replaces on the player's figure. */
export enum FashionType {
  CLOTHES = 0,
  WEAPON = 1,
}
/** The status of a worn title. */
export const WORN = 1
/** The types of titles that the wardrobe lists. */
const LISTED = [1, 5]

const holds = (item: Id | undefined): boolean =>
  item !== undefined && ItemManager.getAllItemCountById(item) > 0
const byIndex = (a: { sortIndex?: number }, b: { sortIndex?: number }): number =>
  (a.sortIndex ?? 0) - (b.sortIndex ?? 0)
const topStar = (table: 'FashionStarCfg' | 'TitleStarCfg', id: Id): number =>
  Math.max(0, ...all(table, { nameid: id }).map(({ star }) => star))

/** The wardrobe (衣橱): the order of its lists, and whether a fashion or title can be unlocked or raised. */
export class ClothesPressManager {
  /** The id of the worn fashion of a `FashionType`; empty if there is none. */
  static wornFashion(type: number): string {
    const id = GameAPI.getPlayerValue<Id>(
      type === FashionType.WEAPON ? ATT.net_fashion_weapon : ATT.net_fashion_cloth,
    )
    return id && id !== '0' ? String(id) : ''
  }

  /**
   * The fashions of a `FashionType`: first those that can be unlocked now, then the worn one, the owned ones from the
   * last to the first, and the others.
   */
  static getFashionDataByType(type: number): FashionRow[] {
    const worn = ClothesPressManager.wornFashion(type)
    const groups: Record<'due' | 'worn' | 'owned' | 'missing', FashionRow[]> = {
      due: [],
      worn: [],
      owned: [],
      missing: [],
    }
    for (const row of rows('FashionCfg')) {
      if (row.type !== type) continue
      const isOwned = GameAPI.me.getFashion(row.id ?? '') !== undefined
      if (isOwned) groups[row.id === worn ? 'worn' : 'owned'].push(row)
      else if (holds(row.itemid)) groups.due.push(row)
      else if (row.show !== 1) groups.missing.push(row)
    }
    const { due, owned, missing } = groups
    return [...due.sort(byIndex), ...groups.worn, ...owned.sort(byIndex).reverse(), ...missing.sort(byIndex)]
  }

  /**
   * The titles: first the worn ones, then the owned ones, both from the last to the first, and then the missing ones.
   * Those that can be unlocked aren't moved.
   */
  static getTitleData(): TitleRow[] {
    const worn: TitleRow[] = []
    const owned: TitleRow[] = []
    const missing: TitleRow[] = []
    for (const row of rows('TitleCfg')) {
      if (!LISTED.includes(row.titleType ?? 0)) continue
      const title = GameAPI.me.getTitle(row.id ?? '')
      if (title) (title.status === WORN ? worn : owned).push(row)
      else if (row.statusShow !== 1) missing.push(row)
    }
    return [...worn.reverse(), ...owned.sort(byIndex).reverse(), ...missing.sort(byIndex)]
  }

  /** The row of a fashion at a star, with its attributes and the price of the next star. */
  static getFashionDataById(id: Id, star: number): StarRow | undefined {
    return all('FashionStarCfg', { nameid: id, star })[0]
  }
  /** The row of a title at a star, with its attributes and the price of the next star. */
  static getTitleDataById(id: Id, star: number): StarRow | undefined {
    return all('TitleStarCfg', { nameid: id, star })[0]
  }
  /** The highest star of a fashion. */
  static getFashionMaxById(id: Id): number {
    return topStar('FashionStarCfg', id)
  }
  /** The highest star of a title. */
  static getTitleMaxById(id: Id): number {
    return topStar('TitleStarCfg', id)
  }

  /** Whether the player can pay for the next star of a fashion. */
  static upgradeFashionIsEnough(id: Id): boolean {
    return canStep(fashionStars, `${id}`)
  }
  /** Whether the player can pay for the next star of a title. */
  static upgradeTitleIsEnough(id: Id): boolean {
    return canStep(titleStars, `${id}`)
  }
  /** Whether the player can pay for the next level of the crown above the titles. */
  static upgradeLongMianIsEnough(): boolean {
    return canStep(crown)
  }

  // ---- checks of a single row, for lists and red dots ----

  static canGainFashion = ({ id = '', itemid }: Piece): boolean => !GameAPI.me.getFashion(id) && holds(itemid)
  static canRaiseFashion = ({ id = '', upgradeStar }: Piece): boolean =>
    upgradeStar === 1 &&
    GameAPI.me.getFashion(id) !== undefined &&
    ClothesPressManager.upgradeFashionIsEnough(id)
  static canGainTitle = ({ id = '', itemid }: Piece): boolean => !GameAPI.me.getTitle(id) && holds(itemid)
  static canRaiseTitle = ({ id = '', upgradeStar }: Piece): boolean =>
    upgradeStar === 1 && GameAPI.me.getTitle(id) !== undefined && ClothesPressManager.upgradeTitleIsEnough(id)
}

import type { ItemChanges } from '../../core/events'
import { rows } from '../../core/rowQueries'
import { rowIdOf } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import {
  allDue,
  doubleLeft,
  dueOf,
  isDoubled,
  isDue,
  kinds,
  missing,
  offersOf,
  openOf,
  stockOf,
  timesClaimed,
} from './offers'
import { isSuit, Kind } from './rules'
import type { Offer } from './tables'

const find = (id: string | number): Offer | undefined =>
  rows('HBRecycleCfg').find(offer => offer.id === String(id))
const sum = (kind: Kind, times: (offer: Offer) => number): number =>
  offersOf(kind).reduce((all, offer) => all + offer.gold * times(offer), 0)

/** Queries about red packets for gear, for other features and for pages. */
export class HBManager {
  /** The gear that still brings a red packet; undefined when it must be collected again. */
  static #wanted: ReadonlySet<string> | undefined

  /** Called when the data about claims and handed-in pieces has changed. */
  static init(): void {
    HBManager.#wanted = undefined
  }

  /** Whether a piece with this id still brings a red packet. */
  static checkIsHBEquip(id: string | number): boolean {
    // only pages that are open: pieces for later ones would fill the bag until then
    HBManager.#wanted ??= new Set(kinds.flatMap(openOf).filter(takesPieces).flatMap(missing))
    return HBManager.#wanted.has(rowIdOf(id))
  }
  /** Whether any of the given items brings a red packet. */
  static isHBEquip(items: ItemChanges | ReadonlyMap<string, Item> | Item): boolean {
    if ('realId' in items) return HBManager.checkIsHBEquip((items as Item).id)
    const ids = items instanceof Map ? [...items.keys()] : Object.keys(items)
    return ids.some(id => HBManager.checkIsHBEquip(id))
  }

  // ---- red dots ----

  /** The kinds for which there is something to hand in or to claim. */
  static get HBRcyclableTypes(): ReadonlySet<Kind> {
    return new Set(allDue().map(({ type }) => type))
  }
  /** Whether there is something to do for any single piece. */
  static checkDanJianRed(): boolean {
    return dueOf(Kind.SINGLE).length > 0
  }
  /** Whether there is something to do for a single piece of a range of levels (`type1`). */
  static checkDanJianTypeRed(band: number): boolean {
    return offersOf(Kind.SINGLE).some(offer => offer.type1 === band && isDue(offer))
  }
  /** Whether there is something to do for an offer. */
  static checkDanJianIdRed(id: string | number): boolean {
    const offer = find(id)
    return offer !== undefined && isDue(offer)
  }
  /** The same as `checkDanJianIdRed`, by its other name. */
  static getHBRecycleStatus(id: string | number): boolean {
    return HBManager.checkDanJianIdRed(id)
  }
  /** The ranges of levels or lands (`type1`) with something to do; undefined if there is none. */
  static getHBRecycleType(kind: Kind): ReadonlySet<number> | undefined {
    const due = dueOf(kind)
    return due.length ? new Set(due.map(({ type1 }) => type1)) : undefined
  }

  // ---- sums in cents ----

  /** The money that the player has claimed for a kind of gear. */
  static getSelfHBCountByType(kind: Kind): number {
    return sum(kind, timesClaimed)
  }
  /** The money that a player can claim for all single pieces. */
  static get DJHBAllCount(): number {
    return sum(Kind.SINGLE, () => (isDoubled() ? 2 : 1))
  }
  /** The money that a player can claim for all divine pieces. */
  static get SZHBAllCount(): number {
    return sum(Kind.DIVINE, () => 1)
  }

  // ---- the right to claim twice ----

  /** Whether the player has it. */
  static readonly checkDoubleRight = isDoubled
  /** Seconds until its sale ends; 0 or less if the player can't buy it. */
  static readonly getHBDoubleRightLeftTime = doubleLeft
}

/** Whether the offer still takes pieces, even if the player has none. The second claim for a single piece takes none. */
const takesPieces = (offer: Offer): boolean =>
  stockOf(offer) > 0 && timesClaimed(offer) < (isSuit(offer) ? offer.selfcount : 1)

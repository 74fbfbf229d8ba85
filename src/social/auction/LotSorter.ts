import type { Node } from '../../engine/Node'
import { Button } from '../../engine/page/Button'
import { widget } from '../../engine/page/View'
import type { Lot } from './AuctionManager'

/** The two orders, and the columns by which lots can be sorted. */
export enum SORT_TYPE {
  SORT_UP,
  SORT_DOWN,
  TIME,
  PRICE,
  YIKOUJIA,
}
type Order = SORT_TYPE.SORT_UP | SORT_TYPE.SORT_DOWN
export type Key = SORT_TYPE.TIME | SORT_TYPE.PRICE | SORT_TYPE.YIKOUJIA

const { SORT_UP, SORT_DOWN, TIME, PRICE, YIKOUJIA } = SORT_TYPE
/** What each column sorts by: the end, the current bid, or the fixed price (一口价). */
const valueBy: Record<Key, (lot: Lot) => number> = {
  [TIME]: lot => lot.endTime,
  [PRICE]: lot => lot.x,
  [YIKOUJIA]: lot => lot.y,
}

/** Sorts lots by a column. Sorting by the same column again reverses the order. */
export class LotSorter {
  /** The order that the next click on each column chooses: at first the lowest bids, but the highest fixed prices. */
  readonly next: Record<Key, Order> = { [TIME]: SORT_UP, [PRICE]: SORT_UP, [YIKOUJIA]: SORT_DOWN }
  #chosen: { key: Key; order: Order } | undefined

  sort(lots: readonly Lot[], key: Key): Lot[] {
    // an empty list doesn't choose the order of later lots
    if (!lots.length) return []
    const order = this.next[key]
    this.next[key] = order === SORT_UP ? SORT_DOWN : SORT_UP
    this.#chosen = { key, order }
    return this.keep(lots)
  }

  /** Sorts reloaded lots as the player has chosen. Until he chooses, lots that end soon come first. */
  keep(lots: readonly Lot[]): Lot[] {
    if (!this.#chosen) return this.sort(lots, TIME)
    const { key, order } = this.#chosen
    const value = valueBy[key]
    const sign = order === SORT_UP ? 1 : -1
    return lots.toSorted((a, b) => sign * (value(a) - value(b)))
  }
}

/** Makes the head of a column sortable. It has two arrows, of which only one is visible. */
export function sortable(head: Node | null, sort: () => void): void {
  const [up, down] = ['up', 'down'].map(name => head?.find(name))
  if (!up || !down) return
  up.active = false
  for (const [arrow, other] of [
    [up, down],
    [down, up],
  ] as const)
    widget(arrow, Button).onClick(() => {
      arrow.active = false
      other.active = true
      sort()
    })
}

import type { Item } from '../../items/things/stock'

/** An item that can be chosen, as a row of a list. */
export interface Choosable {
  item: Item
  isChosen: boolean
  /** Chooses the item, or takes the choice back. */
  tick(): void
}

/** The items of the bag that the player has chosen. An item stays chosen while others arrive or leave. */
export class Choice {
  readonly #chosen = new Set<string>()

  constructor(
    readonly offered: () => readonly Item[],
    /** How many items can be chosen at the same time. */
    readonly limit = Number.POSITIVE_INFINITY,
  ) {}

  /** The chosen items with their current counts, in the order in which they were chosen. */
  get items(): Item[] {
    const offered = new Map(this.offered().map(item => [item.realId, item]))
    for (const id of this.#chosen) if (!offered.has(id)) this.#chosen.delete(id)
    return [...this.#chosen].flatMap(id => offered.get(id) ?? [])
  }
  /** All items to choose from. */
  entries(tick: (item: Item) => void): Choosable[] {
    return this.offered().map(item => ({ item, isChosen: this.has(item), tick: () => tick(item) }))
  }
  has = ({ realId }: Item): boolean => this.#chosen.has(realId)

  /** Chooses the item, or takes the choice back. Returns false if no more items can be chosen. */
  tick(item: Item): boolean {
    if (this.#chosen.delete(item.realId)) return true
    if (this.items.length >= this.limit) return false
    this.#chosen.add(item.realId)
    return true
  }
  /** Chooses all of these items, up to the limit. */
  add(items: readonly Item[]): void {
    for (const item of items) if (!this.has(item) && this.items.length < this.limit) this.tick(item)
  }
  clear(): void {
    this.#chosen.clear()
  }
}

import type { Item } from '../../items/things/stock'

/** A thing that may be chosen, as a list shows it. */
export interface Choosable {
  item: Item
  isChosen: boolean
  tick(): void
}

/** Which things of the bag the player has chosen. Things come and go meanwhile: what is still there stays chosen. */
export class Choice {
  readonly #chosen = new Set<string>()

  constructor(
    readonly offered: () => readonly Item[],
    /** The most at a time. */
    readonly most = Number.POSITIVE_INFINITY,
  ) {}

  /** As they are now, in the order in which they were chosen. */
  get items(): Item[] {
    const there = new Map(this.offered().map(item => [item.realId, item]))
    for (const id of this.#chosen) if (!there.has(id)) this.#chosen.delete(id)
    return [...this.#chosen].flatMap(id => there.get(id) ?? [])
  }
  /** All that there is to choose from. */
  entries(tick: (item: Item) => void): Choosable[] {
    return this.offered().map(item => ({ item, isChosen: this.has(item), tick: () => tick(item) }))
  }
  has = ({ realId }: Item): boolean => this.#chosen.has(realId)

  /** False when there is no room for one more. */
  tick(item: Item): boolean {
    if (this.#chosen.delete(item.realId)) return true
    if (this.items.length >= this.most) return false
    this.#chosen.add(item.realId)
    return true
  }
  /** All of them, as far as there is room. */
  add(items: readonly Item[]): void {
    for (const item of items) if (!this.has(item) && this.items.length < this.most) this.tick(item)
  }
  clear(): void {
    this.#chosen.clear()
  }
}

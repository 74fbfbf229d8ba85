/**
 * Keeps the order of a list's entries while its window is open. Bought or claimed entries move to the end only when the
 * window is opened again. Otherwise the next entry would move under the player's finger.
 */
export class KeptOrder {
  readonly #places = new Map<string | number, number>()

  /** Forgets the order, when the window opens or the state of the entries has just arrived. */
  reset(): void {
    this.#places.clear()
  }
  /** The sort position of an entry: the one that it had first. Lower positions come first. */
  positionOf(entry: string | number, now: number): number {
    const place = this.#places.get(entry) ?? now
    this.#places.set(entry, place)
    return place
  }
}

/**
 * Keeps the order of a list's entries while its window is open. Bought or claimed entries move to the end only when the
 * window is opened again. Otherwise the next entry would move under the player's finger.
 */
export class KeptOrder {
  readonly #positions = new Map<string | number, number>()

  /** Forgets the order, when the window opens or the state of the entries has just arrived. */
  reset(): void {
    this.#positions.clear()
  }
  /**
   * The number by which an entry is sorted, the lowest first. It stays what it was at the first call, even if the entry
   * would be elsewhere by its present state (`currentPosition`).
   */
  positionOf(entry: string | number, currentPosition: number): number {
    const position = this.#positions.get(entry) ?? currentPosition
    this.#positions.set(entry, position)
    return position
  }
}

/**
 * Where the entries of a list stand while one looks at it. What is bought or claimed sinks at the next opening, and not at
 * once: the next entry would slide under the finger.
 */
export class Places {
  readonly #places = new Map<string | number, number>()

  /** The window opens, or hears only now how things stand. */
  begin(): void {
    this.#places.clear()
  }
  /** The place that an entry had first; the lower, the higher up. */
  of(entry: string | number, now: number): number {
    const place = this.#places.get(entry) ?? now
    this.#places.set(entry, place)
    return place
  }
}

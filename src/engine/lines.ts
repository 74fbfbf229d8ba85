/**
 * Where the lines of a long list lie when only some of them have been laid out: those seen have their size,
 * the others are taken to be as large as the seen ones are on average.
 */
export class Lines {
  #sizes: number[] = []
  #sum = 0
  #seen = 0
  #least = Number.POSITIVE_INFINITY
  #most = 0
  count = 0

  /** Forgets all sizes, for another width or another kind of rows. */
  clear(): void {
    this.#sizes = []
    this.#sum = 0
    this.#seen = 0
    this.#least = Number.POSITIVE_INFINITY
    this.#most = 0
  }

  /** All lines seen so far have the same size, so the others are where they are taken to be. */
  get even(): boolean {
    return this.#most - this.#least < 1
  }

  get average(): number {
    return this.#seen ? this.#sum / this.#seen : 0
  }

  setSize(line: number, size: number): void {
    const before = this.#sizes[line]
    if (before === undefined) this.#seen++
    this.#sum += size - (before ?? 0)
    this.#sizes[line] = size
    this.#least = Math.min(this.#least, size)
    this.#most = Math.max(this.#most, size)
  }

  #size(line: number): number {
    return this.#sizes[line] ?? this.average
  }

  /** The distance from the start of the list to the start of a line. */
  offset(line: number): number {
    let at = 0
    for (let i = 0, n = Math.min(line, this.count); i < n; i++) at += this.#size(i)
    return at
  }

  /** The line at a distance from the start. */
  at(offset: number): number {
    let end = 0
    for (let i = 0; i < this.count; i++) {
      end += this.#size(i)
      if (end > offset) return i
    }
    return Math.max(0, this.count - 1)
  }
}

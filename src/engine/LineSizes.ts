/**
 * The positions of the lines of a long list when only some of them have been laid out. Those have their real size; for
 * the others the average is assumed.
 */
export class LineSizes {
  #sizes: number[] = []
  #total = 0
  #measured = 0
  #smallest = Number.POSITIVE_INFINITY
  #largest = 0
  count = 0

  /** Forgets all sizes, because the list has another width or another kind of rows. */
  clear(): void {
    this.#sizes = []
    this.#total = 0
    this.#measured = 0
    this.#smallest = Number.POSITIVE_INFINITY
    this.#largest = 0
  }

  /** Whether all measured lines have the same size, so that the assumed positions of the others are right. */
  get isUniform(): boolean {
    return this.#largest - this.#smallest < 1
  }

  get average(): number {
    return this.#measured ? this.#total / this.#measured : 0
  }

  setSize(line: number, size: number): void {
    const oldSize = this.#sizes[line]
    if (oldSize === undefined) this.#measured++
    this.#total += size - (oldSize ?? 0)
    this.#sizes[line] = size
    this.#smallest = Math.min(this.#smallest, size)
    this.#largest = Math.max(this.#largest, size)
  }

  #size(line: number): number {
    return this.#sizes[line] ?? this.average
  }

  /** The distance from the start of the list to the start of a line. */
  offset(line: number): number {
    let start = 0
    for (let i = 0, n = Math.min(line, this.count); i < n; i++) start += this.#size(i)
    return start
  }

  /** The line at a distance from the start of the list. */
  lineAt(offset: number): number {
    let end = 0
    for (let i = 0; i < this.count; i++) {
      end += this.#size(i)
      if (end > offset) return i
    }
    return Math.max(0, this.count - 1)
  }
}

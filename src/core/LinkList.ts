/** A list whose elements can be removed while it is walked, even if others are added meanwhile. */
export class LinkList<T> {
  readonly #links = new Set<{ element: T }>()

  push(element: T): void {
    this.#links.add({ element })
  }
  size(): number {
    return this.#links.size
  }
  clear(): void {
    this.#links.clear()
  }

  findByFun(matches: (element: T) => boolean): T | undefined {
    for (const { element } of this.#links) if (matches(element)) return element
    return undefined
  }

  /**
   * Calls `isKept` for each element from first to last, and removes those for which it returns false. Stops after `limit`
   * removals. Elements added by the callback wait for the next walk.
   */
  forEachAndDel(isKept: (element: T) => boolean, limit = Number.POSITIVE_INFINITY): void {
    let removedCount = 0
    for (const link of [...this.#links]) {
      if (!this.#links.has(link) || isKept(link.element)) continue
      this.#links.delete(link)
      removedCount++
      if (removedCount >= limit) return
    }
  }
}

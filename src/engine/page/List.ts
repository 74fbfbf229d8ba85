import type { ComponentClass } from '../Component'
import type { Node } from '../Node'
import { LongList } from './LongList'
import { elementOf } from './PageSkin'
import { buildPart } from './prefabs'
import { ScrollView } from './ScrollView'
import type { Row } from './View'
import { Widget } from './Widget'

/** Longer lists have elements only for the rows in view. */
const SHORT_LIST = 40

/**
 * A list of rows, made from the `<template>` inside the list's element. The element is a flex box or a grid, and its
 * styles arrange the rows as a column, a strip (class "strip", scrolled sideways) or a grid. Rows may have different
 * heights.
 */
export class List<T = unknown, R extends Row<T> = Row<T>> extends Widget {
  /** The component of each row. */
  rowType: ComponentClass<R> | null = null
  #data: readonly T[] = []
  #count = 0
  readonly #template = this.el.querySelector('template')?.content.firstElementChild ?? null
  readonly #rows = new Map<number, Node>()
  #long: LongList | null = null
  /** Whether the list has been long at some time. Its elements are then no longer in the order of its entries. */
  #isMixed = false

  /** The entries that the rows show. */
  get data(): readonly T[] {
    return this.#data
  }
  set data(entries: readonly T[]) {
    this.fill(entries)
  }

  /** The text that an empty list shows, instead of the one in `data-empty`. */
  set emptyText(text: string) {
    this.el.dataset.empty = text
  }

  /** Shows the entries. If `count` is larger than their number, rows without an entry are added. */
  protected fill(entries: readonly T[], count = 0): void {
    this.#data = entries
    this.#count = Math.max(count, entries.length)
    this.mark('none', this.#count === 0)
    if (this.#count <= SHORT_LIST) {
      this.#long?.end()
      this.#long = null
      this.#show(0, this.#count)
    } else {
      this.#long ??= new LongList(this.el, {
        // also called when the player scrolls, so the new rows have to be filled here
        show: (first, end) => {
          for (const index of this.#show(first, end)) this.refresh(index)
        },
        element: index => {
          const row = this.#rows.get(index)
          return row ? elementOf(row) : null
        },
      })
      this.#long.start(this.#count)
    }
    for (const index of this.#rows.keys()) this.refresh(index)
  }

  /** The number of rows, including those without an element. */
  get count(): number {
    return this.#count
  }

  /** The rows that have an element, by index. */
  get rows(): R[] {
    const type = this.rowType
    return type ? this.rowNodes.flatMap(n => n.getComponent(type) ?? []) : []
  }
  get rowNodes(): Node[] {
    return [...this.#rows].sort(([a], [b]) => a - b).map(([, node]) => node)
  }
  /** The node of a row, or null if it has no element. */
  rowAt(index: number): Node | null {
    return this.#rows.get(index) ?? null
  }
  /** The index of the entry that a row shows; -1 for other nodes. */
  indexOf(row: Node): number {
    for (const [index, node] of this.#rows) if (node === row) return index
    return -1
  }

  /** Updates a row after its entry has changed. */
  refresh(index: number): void {
    const row = this.#rows.get(index)
    if (row) this.fillRow(row, index)
  }

  protected fillRow(node: Node, index: number): void {
    if (!this.rowType) return
    const row = node.getComponent(this.rowType) ?? node.addComponent(this.rowType)
    const entry = this.#data[index] as T
    row.data = entry
    row.index = index
    row.show(entry, index)
  }

  /** Called for a new row before it is filled. */
  protected onRowMade(_node: Node): void {}

  /**
   * Makes elements for exactly the rows from `first` up to, but not including, `end`. Returns the indexes of the new
   * ones, which aren't filled yet.
   */
  #show(first: number, end: number): number[] {
    const spare: Node[] = []
    for (const [index, row] of this.#rows) {
      if (index >= first && index < end) continue
      this.#rows.delete(index)
      spare.push(row)
    }
    const added: number[] = []
    for (let index = first; index < end; index++) {
      if (this.#rows.has(index)) continue
      added.push(index)
      const row = spare.pop() ?? this.#make()
      this.#rows.set(index, row)
    }
    for (const row of spare) row.destroy()
    // rows are reordered by a style, because moving their elements would end clicks and scrolling
    this.#isMixed ||= this.#long !== null
    if (this.#isMixed) for (const [index, row] of this.#rows) elementOf(row).style.order = String(index)
    return added
  }

  #make(): Node {
    if (!this.#template) throw new Error(`${this.node.path}: a list needs a <template> with one element`)
    const row = buildPart(this.#template)
    this.node.addChild(row)
    this.onRowMade(row)
    return row
  }

  get scrollView(): ScrollView {
    return this.node.getComponent(ScrollView) ?? this.node.addComponent(ScrollView)
  }

  /** The index of the row that is closest to the start of the view. */
  get nearest(): number {
    const isHorizontal = this.el.classList.contains('strip')
    const scrolled = isHorizontal ? this.el.scrollLeft : this.el.scrollTop
    let nearest = 0
    let smallest = Number.POSITIVE_INFINITY
    for (const [index, row] of this.#rows) {
      const el = elementOf(row)
      const distance = Math.abs((isHorizontal ? el.offsetLeft : el.offsetTop) - scrolled)
      if (distance < smallest || (distance === smallest && index < nearest)) {
        nearest = index
        smallest = distance
      }
    }
    return nearest
  }

  /** Updates which rows exist, after the list or its rows have changed their size. */
  layout(): void {
    this.#long?.onResize()
  }

  /** Scrolls to a row, unless it is completely in view. */
  reveal(index: number): void {
    const row = this.#rows.get(index)
    const el = row && elementOf(row)
    const { x, y } = this.scrollView.getScrollOffset()
    const { clientWidth, clientHeight } = this.el
    const isInView =
      el &&
      el.offsetLeft >= x &&
      el.offsetTop >= y &&
      el.offsetLeft + el.offsetWidth <= x + clientWidth &&
      el.offsetTop + el.offsetHeight <= y + clientHeight
    if (!isInView) this.scrollTo(index)
  }
  /** Scrolls to a row, in so many seconds. An index past the end means the end of the list. */
  scrollTo(index: number, seconds = 0): void {
    if (!this.#count || index < 0) return
    // the last row is shown at the end of the view; but if it is the only one, its start is shown, however high it is
    const isLast = index > 0 && index >= this.#count - 1
    const isHorizontal = this.el.classList.contains('strip')
    const view = this.scrollView
    // keeps the padding that the list has before its first row
    const { paddingLeft, paddingTop } = getComputedStyle(this.el)
    const margin = Number.parseFloat(isHorizontal ? paddingLeft : paddingTop) || 0
    const target = () => {
      const row = this.#rows.get(index)
      const max = view.getMaxScrollOffset()
      if (isLast) return isHorizontal ? max.x : max.y
      const el = row && elementOf(row)
      if (el) return isHorizontal ? el.offsetLeft - margin : el.offsetTop - margin
      return this.#long?.offsetOf(index) ?? 0
    }
    const scroll = (s: number) => view.scrollToOffset(isHorizontal ? { x: target() } : { y: target() }, s)
    // a movement of a tenth of a second can't be seen, so the list jumps
    const isAnimated = seconds > 0.1
    scroll(isAnimated ? seconds : 0)
    if (!this.#long || isAnimated) return
    // The sizes of rows that never existed are estimated, so the position is corrected after they were made. This may
    // show further new rows, so it is done twice.
    for (let i = 0; i < 2; i++) {
      this.#long.update()
      scroll(0)
    }
  }

  override onDestroy(): void {
    this.#long?.end()
  }
}

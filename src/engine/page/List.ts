import type { ComponentClass } from '../Component'
import type { Node } from '../Node'
import { LongList } from './LongList'
import { elementOf } from './PageSkin'
import { buildPart } from './prefabs'
import { ScrollView } from './ScrollView'
import type { Row } from './View'
import { Widget } from './Widget'

/** Up to this many entries each has a row; longer lists make the rows that can be seen. */
const SHORT = 40

/**
 * The rows of an array, made from the `<template>` inside the list's element. The element is a flex box or a
 * grid, so its styles lay out the rows: a column, a strip (class "strip", scrolled sideways) or a grid. Rows
 * may have different heights.
 */
export class List<T = unknown, R extends Row<T> = Row<T>> extends Widget {
  /** The view of each row. */
  rowType: ComponentClass<R> | null = null
  #data: readonly T[] = []
  #count = 0
  readonly #template = this.el.querySelector('template')?.content.firstElementChild ?? null
  readonly #rows = new Map<number, Node>()
  #long: LongList | null = null
  /** It was long once, so its elements stand in another order than its entries. */
  #isMixed = false

  get data(): readonly T[] {
    return this.#data
  }
  set data(entries: readonly T[]) {
    this.fill(entries)
  }

  /** What stands there when it has no entries, in place of its `data-empty`. */
  set emptyText(text: string) {
    this.el.dataset.empty = text
  }

  /** With a larger count than entries, the rows past the end are filled without one. */
  protected fill(entries: readonly T[], count = 0): void {
    this.#data = entries
    this.#count = Math.max(count, entries.length)
    this.mark('none', this.#count === 0)
    if (this.#count <= SHORT) {
      this.#long?.end()
      this.#long = null
      this.#show(0, this.#count)
    } else {
      this.#long ??= new LongList(this.el, {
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

  /** How many rows the list stands for. */
  get count(): number {
    return this.#count
  }

  /** The rows made now, by index. */
  get rows(): R[] {
    const type = this.rowType
    return type ? this.rowNodes.flatMap(n => n.getComponent(type) ?? []) : []
  }
  get rowNodes(): Node[] {
    return [...this.#rows].sort(([a], [b]) => a - b).map(([, node]) => node)
  }
  rowAt(index: number): Node | null {
    return this.#rows.get(index) ?? null
  }
  /** The index that a row shows now, -1 for other nodes. */
  indexOf(row: Node): number {
    for (const [index, node] of this.#rows) if (node === row) return index
    return -1
  }

  /** Draws an entry again, after it changed. */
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

  /** A new row, before it is filled for the first time. */
  protected onMade(_node: Node): void {}

  /** Makes exactly these rows and tells which are new. */
  #show(first: number, end: number): number[] {
    const spare: Node[] = []
    for (const [index, row] of this.#rows) {
      if (index >= first && index < end) continue
      this.#rows.delete(index)
      spare.push(row)
    }
    const fresh: number[] = []
    for (let index = first; index < end; index++) {
      if (this.#rows.has(index)) continue
      fresh.push(index)
      const row = spare.pop() ?? this.#make()
      this.#rows.set(index, row)
    }
    for (const row of spare) row.destroy()
    // rows change their order by a style, because moving elements would end clicks and scrolling
    this.#isMixed ||= this.#long !== null
    if (this.#isMixed) for (const [index, row] of this.#rows) elementOf(row).style.order = String(index)
    return fresh
  }

  #make(): Node {
    if (!this.#template) throw new Error(`${this.node.path}: a list needs a <template> with one element`)
    const row = buildPart(this.#template)
    this.node.addChild(row)
    this.onMade(row)
    return row
  }

  get scrollView(): ScrollView {
    return this.node.getComponent(ScrollView) ?? this.node.addComponent(ScrollView)
  }

  /** The row at the start of the view. */
  get nearest(): number {
    const wide = this.el.classList.contains('strip')
    const at = wide ? this.el.scrollLeft : this.el.scrollTop
    let nearest = 0
    let least = Number.POSITIVE_INFINITY
    for (const [index, row] of this.#rows) {
      const el = elementOf(row)
      const far = Math.abs((wide ? el.offsetLeft : el.offsetTop) - at)
      if (far < least || (far === least && index < nearest)) {
        nearest = index
        least = far
      }
    }
    return nearest
  }

  /** Looks again at how many rows fit, after the list or its rows have changed their size. */
  layout(): void {
    this.#long?.changed()
  }

  /** Scrolls only to a row that isn't in view already. */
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
  /** Brings a row into view; an index past the end means the end. */
  scrollTo(index: number, seconds = 0): void {
    if (!this.#count || index < 0) return
    // the start of a single row that is higher than the view is worth more than its end
    const last = index > 0 && index >= this.#count - 1
    const wide = this.el.classList.contains('strip')
    const view = this.scrollView
    // what stands before the first row stays before the others too
    const { paddingLeft, paddingTop } = getComputedStyle(this.el)
    const margin = Number.parseFloat(wide ? paddingLeft : paddingTop) || 0
    const to = () => {
      const row = this.#rows.get(index)
      const max = view.getMaxScrollOffset()
      if (last) return wide ? max.x : max.y
      const el = row && elementOf(row)
      if (el) return wide ? el.offsetLeft - margin : el.offsetTop - margin
      return this.#long?.offsetOf(index) ?? 0
    }
    const go = (s: number) => view.scrollToOffset(wide ? { x: to() } : { y: to() }, s)
    go(seconds > 0.1 ? seconds : 0)
    if (!this.#long || seconds > 0.1) return
    // sizes of rows that were never seen are guesses: look again once they are there
    for (let i = 0; i < 2; i++) {
      this.#long.look()
      go(0)
    }
  }

  override onDestroy(): void {
    this.#long?.end()
  }
}

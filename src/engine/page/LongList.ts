import { LineSizes } from '../LineSizes'
import { loop } from '../loop'

/** The number of rows to make before it is known how many fit. */
const INITIAL_ROWS = 12
/** The most corrections of a single update. */
const MAX_CORRECTIONS = 5

/** The CSS `order` of the spacers. That of a row is its index. */
const BEFORE_ROWS = -1
const AFTER_ROWS = 1_000_000

interface Rows {
  /** Makes elements for exactly the rows from `first` up to, but not including, `end`. */
  show(first: number, end: number): void
  element(index: number): HTMLElement | null
}

/** The rows in view: from `first` up to, but not including, `end`. */
interface View {
  first: number
  end: number
  /**
   * A row that exists and must stay in its position, `past` pixels before the start of the view. -1 if there is none.
   */
  anchor: number
  past: number
}

/**
 * Decides which rows of a long list have elements: those in view, and half a view on either side. Two spacers replace
 * the other rows, so that the browser lays out and scrolls the list as if all of them existed.
 */
export class LongList {
  /** The sizes of the lines. In a grid, a line has several rows next to each other. */
  readonly #lines = new LineSizes()
  readonly #isHorizontal: boolean
  readonly #head = spacer(BEFORE_ROWS)
  readonly #tail = spacer(AFTER_ROWS)
  readonly #watch: ResizeObserver
  /** The number of all rows, with or without an element. */
  #count = 0
  /** The number of rows in a line. */
  #columns = 1
  /** The rows that have elements: from `#first` up to, but not including, `#end`. */
  #first = 0
  #end = 0
  /** The space between two lines, in pixels. */
  #gap = 0
  /** Whether `#lines` contains the sizes of the existing rows. */
  #isMeasured = false

  constructor(
    readonly el: HTMLElement,
    readonly rows: Rows,
  ) {
    this.#isHorizontal = el.classList.contains('strip')
    el.append(this.#head, this.#tail)
    el.addEventListener('scroll', this.update, { passive: true })
    this.#watch = new ResizeObserver(() => this.onResize())
    this.#watch.observe(el)
  }

  end(): void {
    this.#watch.disconnect()
    this.el.removeEventListener('scroll', this.update)
    this.#head.remove()
    this.#tail.remove()
  }

  /** Called with the number of rows, also when the list has received new entries. */
  start(count: number): void {
    this.#count = count
    this.#lines.count = Math.ceil(count / this.#columns)
    // until the sizes are known, the list keeps its position and its number of rows
    const size = Math.max(this.#end - this.#first, INITIAL_ROWS)
    const end = Math.min(count, this.#first + size)
    this.#show(Math.max(0, end - size), end)
    // sizes are read at the end of the frame, after everything was written. All lists read before one of them writes
    // again, so that the browser calculates the layout only once.
    loop.atEndOfFrame(() => {
      const view = this.#view()
      if (!view) return
      loop.atEndOfFrame(() => {
        // the list may have ended in the meantime
        if (this.#head.isConnected) this.#showView(view, { withMargin: false })
      })
      // a window opens faster if the rows around the view are made only in the next frame
      const off = loop.onAfterDraw(() => {
        off()
        this.#addMargin()
      })
    })
  }

  onResize(): void {
    this.#isMeasured = false
    this.update()
  }

  /** Makes the rows at the current scroll position, if some are missing. */
  readonly update = (): void => this.#showView(this.#view())

  /**
   * Makes the rows of a view. If their sizes differ from the estimate, the view may then show other rows, so this is
   * repeated.
   */
  #showView(view: View | null, { withMargin = true } = {}): void {
    let next = view
    for (let i = 0; next && i < MAX_CORRECTIONS; i++) {
      const allExist = next.first >= this.#first && next.end <= this.#end
      if (allExist) {
        // the estimate for the rows after them may have changed
        this.#updateTail()
        return
      }
      if (!this.#makeRows(next, withMargin)) return
      next = this.#view()
    }
  }
  /** Makes the rows around the view, which `start` has left out. */
  #addMargin(): void {
    const view = this.#view()
    if (view && this.#makeRows(view)) this.update()
  }

  /** The rows in view at the current scroll position. Null while the list is hidden, or if no size is known yet. */
  #view(): View | null {
    const { el } = this
    const size = this.#isHorizontal ? el.clientWidth : el.clientHeight
    // without its spacers the list has ended, and this call came too late
    if (!size || !this.#head.isConnected) return null
    if (!this.#isMeasured) this.#measure()
    if (!this.#lines.average) return null
    const scrolled = this.#isHorizontal ? el.scrollLeft : el.scrollTop
    // the position of the existing rows shows the error of the estimate for the rows before them
    const error = this.#positionOf(this.#first) - this.#lines.offset(Math.floor(this.#first / this.#columns))
    const from = this.#lines.lineAt(scrolled - error)
    const to = this.#lines.lineAt(scrolled - error + size)
    const first = from * this.#columns
    const end = Math.min(this.#count, (to + 1) * this.#columns)
    const firstExisting = Math.max(first, this.#first)
    const anchor = firstExisting < Math.min(end, this.#end) ? firstExisting : -1
    return { first, end, anchor, past: scrolled - this.#positionOf(anchor) }
  }

  /**
   * Makes the rows in view, and half a view around them. Returns whether the result has to be checked, because sizes
   * were estimated.
   */
  #makeRows({ first, end, anchor, past }: View, withMargin = true): boolean {
    const margin = withMargin ? Math.ceil((end - first) / this.#columns / 2) * this.#columns : 0
    this.#show(Math.max(0, first - margin), Math.min(this.#count, end + margin))
    // the rows so far have one size, so only a jump to rows far from them has to be checked
    if (this.#lines.isUniform) return anchor < 0
    this.#keepPosition(anchor, past)
    return true
  }

  /**
   * Keeps a row in its position on the screen, `past` pixels before the start of the view. Rows that were added above
   * may be higher than estimated, and would move what the player is reading.
   */
  #keepPosition(anchor: number, past: number): void {
    this.#measure()
    if (anchor < 0) return
    const scrolled = this.#positionOf(anchor) + past
    const side = this.#isHorizontal ? 'scrollLeft' : 'scrollTop'
    if (Math.abs(this.el[side] - scrolled) >= 1) this.el[side] = scrolled
  }

  /** The distance from the start of the list to a row's element; 0 if it has none. */
  #positionOf(index: number): number {
    const el = this.rows.element(index)
    return (el && (this.#isHorizontal ? el.offsetLeft : el.offsetTop)) ?? 0
  }

  /** Makes elements for the rows from the start of the line with `first` up to `end`. Spacers replace the others. */
  #show(first: number, end: number): void {
    const from = Math.floor(first / this.#columns)
    // while the first row stays the same, correcting the spacer before it would only move what the player is reading
    if (from * this.#columns !== this.#first) this.#setSpace(this.#head, this.#lines.offset(from))
    this.#first = from * this.#columns
    this.#end = end
    this.#updateTail()
    this.#isMeasured = false
    this.rows.show(this.#first, end)
  }

  /** Gives the spacer after the existing rows the size of all rows that follow. */
  #updateTail(): void {
    const to = Math.ceil(this.#end / this.#columns)
    this.#setSpace(this.#tail, this.#lines.offset(this.#lines.count) - this.#lines.offset(to))
  }
  /** Sets the size of a spacer. The list's gap between the spacer and the next row is subtracted. */
  #setSpace(el: HTMLElement, size: number): void {
    el.hidden = size <= this.#gap
    // rounded, because the browser's offsets are whole numbers, too
    el.style[this.#isHorizontal ? 'width' : 'height'] = `${Math.round(size - this.#gap)}px`
  }

  /** Reads the gap, the number of columns and the sizes of the lines from the existing rows. */
  #measure(): void {
    this.#isMeasured = true
    /** Where each line starts. */
    const starts: number[] = []
    let last = 0
    for (let i = this.#first; i < this.#end; i++) {
      const start = this.#positionOf(i)
      if (starts.at(-1) !== start) starts.push(start)
      last = i
    }
    const el = this.rows.element(last)
    if (!el || !starts.length) return
    const style = getComputedStyle(this.el)
    this.#gap = Number.parseFloat(this.#isHorizontal ? style.columnGap : style.rowGap) || 0
    this.#setColumns(Math.max(1, Math.round((this.#end - this.#first) / starts.length)))
    const line = Math.floor(this.#first / this.#columns)
    // where a line after the last one would start
    starts.push(this.#positionOf(last) + (this.#isHorizontal ? el.offsetWidth : el.offsetHeight) + this.#gap)
    for (let i = 1; i < starts.length; i++)
      this.#lines.setSize(line + i - 1, (starts[i] ?? 0) - (starts[i - 1] ?? 0))
  }

  #setColumns(columns: number): void {
    if (columns === this.#columns) return
    this.#columns = columns
    this.#lines.clear()
    this.#lines.count = Math.ceil(this.#count / columns)
  }

  /** The distance from the start of the list to a row. It is estimated if the row has no element. */
  offsetOf(index: number): number {
    return this.#lines.offset(Math.floor(index / this.#columns))
  }
}

function spacer(order: number): HTMLElement {
  const el = document.createElement('i')
  el.className = 'spacer'
  el.hidden = true
  el.style.order = String(order)
  return el
}

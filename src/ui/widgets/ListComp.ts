import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Node } from '../../engine/Node'
import { List } from '../../engine/page/List'
import { mark } from '../../engine/page/PageSkin'
import type { Row } from '../../engine/page/View'
import { press } from '../../engine/press'
import { onTouch } from '../../engine/touch'
import { viewOf } from '../panels/viewOf'
import type { ListItemComp } from './ListItemComp'

/** Seconds in which a list scrolls to another page. */
const PAGE_TIME = 0.2

/** How many items of a list can be selected. */
export enum SelectedType {
  NONE = 0,
  SINGLE = 1,
}

/** The callbacks of a list. They are declared as methods, so that owners may use a narrower type for the entries. */
interface Callbacks<T> {
  render(item: Node, index: number, data: T): void
  /**
   * Called when an item is selected. `data` is undefined if there is no entry at that index, for example in an empty
   * list.
   */
  selected(item: Node | null, index: number, before: number, data: T | undefined): void
}

/** The type of a list's `count`. Only lists whose entries may be undefined can have items without an entry. */
type ItemCount<T> = undefined extends T ? number : never

/**
 * The scrolling list of all windows. Its items are drawn by a row class, by `renderCallback`, or by the `ListItemComp`
 * of each item. A child "selectedFlag" marks the selected item. With `data-repeat-event-single`, a click on the selected
 * item notifies the owner again.
 */
export class ListComp<T = unknown, R extends Row<T> = Row<T>> extends List<T, R> {
  static override readonly className: string = 'ListComp'

  /** Draws an item, for lists without a row class. */
  renderCallback: Callbacks<T>['render'] | null = null
  /** The index of the first item on the current page, for lists that are turned by pages. */
  curPageNum = 0
  /** Called when another page is shown, with the index of its first item. */
  pageChangeEvent: ((first: number) => void) | null = null
  #selected = -1
  /** Whether the owner was last notified of an entry, not of an empty selection. */
  #isEntrySelected = false
  #selectedCallBack: Callbacks<T>['selected'] | null = null
  /** The `selectedMode` that was set. Null if it follows from `selectedCallBack`. */
  #mode: SelectedType | null = null
  /** The items that handle clicks already. */
  readonly #clickable = new WeakSet<Node>()

  override onLoad(): void {
    const events = EventProxy.create(this.node)
    // the player can't scroll a list with the class "still"
    events.addEvent(EventType.SCROLL_DISABLE, () => this.mark('still'))
    events.addEvent(EventType.SCROLL_ENABLE, () => this.mark('still', false))
    const { selectedMode } = this.node.settings
    if (selectedMode) this.selectedMode = selectedMode === 'none' ? SelectedType.NONE : SelectedType.SINGLE
  }

  // --- entries ---

  /** Replaces the entries. The selected entry stays selected, even if its position changes. */
  protected override fill(entries: readonly T[], count = 0): void {
    // a press that is meant for an entry must not hit the one that takes its place
    for (const row of this.rowNodes) {
      const index = this.indexOf(row)
      if (this.#isReplaced(this.data[index], entries[index])) press.ignorePresses(row)
    }
    // without a selected entry (the list may have been empty), the selected index stays as it is
    const before = this.selected
    if (this.#isEntrySelected && before !== undefined) {
      this.#selected = this.#newIndexIn(entries)
      // the buttons of the window are for the selected entry
      if (this.#isReplaced(before, entries[this.#selected]))
        press.ignorePresses(viewOf(this.node) ?? this.node)
    }
    super.fill(entries, count)
  }
  /** Whether two entries differ. Those without a key can't be distinguished, so they count as the same. */
  #isReplaced(before: T | undefined, now: T | undefined): boolean {
    const formerKey = before && this.keyOf(before)
    const newKey = now && this.keyOf(now)
    return formerKey !== undefined && newKey !== undefined && formerKey !== newKey
  }
  /** The key by which an entry is recognised after the list was created again. */
  keyOf: (entry: T) => unknown = idOf
  /** The new index of the selected entry, or the old one if the entry no longer exists. */
  #newIndexIn(entries: readonly T[]): number {
    const before = this.#selected
    const selectedEntry = this.data[before] as T
    const isSame = (other: T) => this.#isSame(selectedEntry, other)
    if (before in entries && isSame(entries[before] as T)) return before
    const newIndex = entries.findIndex(isSame)
    return newIndex < 0 ? before : newIndex
  }
  #isSame(entry: T, other: T): boolean {
    const key = this.keyOf(entry)
    return other === entry || (key !== undefined && this.keyOf(other) === key)
  }

  /** Another name for `data`. */
  get dataList(): readonly T[] {
    return this.data
  }
  /**
   * Sets the entries, as `data = entries` does. If `count` is larger than their number, items without an entry are
   * added. With `scrollTop`, the list scrolls to its start.
   */
  setData(entries?: readonly T[] | null, options: { count?: ItemCount<T>; scrollTop?: boolean } = {}): void {
    this.fill(entries ?? [], options.count ?? 0)
    if (options.scrollTop) this.scrollTo(0)
  }
  /** Adds entries at the end. */
  addItem(entries: readonly T[]): void {
    this.fill([...this.data, ...entries])
  }

  /** The number of items, including those without an entry. */
  get numItems(): number {
    return this.count
  }
  /** The node that contains the items: the list's own. */
  get content(): Node {
    return this.node
  }
  /** The existing items by their index: all of a short list, those near the view of a long one. */
  get listContent(): Node[] {
    return this.rowNodes
  }
  /** The item at an index. Null if it doesn't exist now. */
  getItemByListId(index: number): Node | null {
    return this.rowAt(index)
  }

  /** Draws all items again, after their entries have changed. */
  updateAll(): void {
    for (const item of this.rowNodes) this.refresh(this.indexOf(item))
  }
  /** Draws the items at these indexes again. */
  updateItem(index: number | readonly number[]): void {
    for (const i of typeof index === 'number' ? [index] : index) this.refresh(i)
  }
  /** Draws the items again whose entries match. */
  updateItemByFun(matches: (entry: T) => unknown): void {
    for (const [i, entry] of this.data.entries()) if (matches(entry)) this.refresh(i)
  }

  protected override fillRow(item: Node, index: number): void {
    const entry = this.data[index] as T
    if (this.rowType) super.fillRow(item, index)
    else if (this.renderCallback) this.renderCallback(item, index, entry)
    else {
      const comp = item.getComponent('ListItemComp') as ListItemComp | null
      if (comp) {
        comp.dataSource = entry
        comp.updateByDataSource()
      }
    }
    this.#showSelected(item, index === this.#selected)
  }

  // --- selection ---

  /** Whether items can be selected by clicks. By default they can if the owner has set `selectedCallBack`. */
  get selectedMode(): SelectedType {
    return this.#mode ?? (this.#selectedCallBack ? SelectedType.SINGLE : SelectedType.NONE)
  }
  set selectedMode(mode: SelectedType) {
    this.#mode = mode
    for (const item of this.rowNodes) this.onRowMade(item)
  }
  /** Called when an item was selected: with its node, its index, the index before that, and its entry. */
  get selectedCallBack(): Callbacks<T>['selected'] | null {
    return this.#selectedCallBack
  }
  set selectedCallBack(callback: Callbacks<T>['selected'] | null) {
    this.#selectedCallBack = callback
    for (const item of this.rowNodes) this.onRowMade(item)
  }

  protected override onRowMade(item: Node): void {
    if (this.selectedMode === SelectedType.NONE || this.#clickable.has(item)) return
    this.#clickable.add(item)
    onTouch(item, 'click', () => this.#click(this.indexOf(item)))
  }

  #click(index: number): void {
    if (this.selectedMode === SelectedType.NONE || index < 0) return
    if (index !== this.#selected) {
      const before = this.#selectedKey
      this.selectedId = index
      press.onSelectionChange(viewOf(this.node) ?? this.node, before, this.#selectedKey, this.node)
    } else if (this.node.settings.repeatEventSingle !== undefined) this.notifySingleSelect()
  }
  /** Identifies the selected entry, even after the list was created again. */
  get #selectedKey(): unknown {
    return (this.selected && this.keyOf(this.selected)) ?? this.#selected
  }

  /** The index of the selected item; -1 if there is none. */
  get selectedId(): number {
    return this.#selected
  }
  /**
   * Selects an item and notifies the owner, who may refuse by setting it again in the callback. Setting the same index
   * has no effect, unless an entry has appeared or disappeared there.
   */
  set selectedId(index: number) {
    if (index !== this.#selected || this.#isEntrySelected !== index in this.data) this.select(index)
  }
  /** The selected entry. */
  get selected(): T | undefined {
    return this.data[this.#selected]
  }
  /**
   * Selects an item, and notifies the owner even if it was selected before: for windows that open, or lists with new
   * entries. -1 selects none, of which the owner isn't notified.
   */
  select(index: number): void {
    const before = this.#selected
    this.#selected = index
    for (const i of [before, index]) {
      const item = this.rowAt(i)
      if (item) this.#showSelected(item, i === index)
    }
    this.#isEntrySelected = false
    if (index >= 0) this.#notify(before)
  }
  /**
   * Selects the entry that is nearest to an index. The list only scrolls if that entry is out of view, so that it
   * doesn't move under the player's finger.
   */
  selectNearest(index: number): void {
    const nearest = Math.max(0, Math.min(index, this.data.length - 1))
    this.select(nearest)
    this.reveal(nearest)
  }
  /** Selects the selected entry again. If there is none, selects the given one. */
  restoreSelection(first = 0): void {
    if (this.selected !== undefined) this.select(this.#selected)
    else this.selectNearest(first)
  }
  /** Notifies the owner again of the selected entry. */
  notifySingleSelect(): void {
    if (this.#selected >= 0) this.#notify(this.#selected)
  }
  #notify(before: number): void {
    const index = this.#selected
    this.#isEntrySelected = index in this.data
    this.#selectedCallBack?.(this.rowAt(index), index, before, this.data[index])
  }

  #showSelected(item: Node, on: boolean): void {
    mark(item, 'selected', on)
    const flag = item.find('selectedFlag')
    if (flag) flag.active = on
  }

  // --- turning pages ---

  /** The index of the item that is closest to the start of the view. */
  get nearestListId(): number {
    return this.nearest
  }
  /** Scrolls back by a page of `size` items. */
  prePage(size: number): void {
    this.#showPage(this.curPageNum - size)
  }
  /** Scrolls on by a page of `size` items. */
  nextPage(size: number): void {
    if (this.curPageNum + size < this.count) this.#showPage(this.curPageNum + size)
  }
  #showPage(index: number): void {
    const before = this.curPageNum
    this.curPageNum = Math.max(0, index)
    this.scrollTo(this.curPageNum, PAGE_TIME)
    if (this.curPageNum !== before) this.pageChangeEvent?.(this.curPageNum)
  }

  /** Arranges the items again, after their sizes have changed. */
  updateListLayout(): void {
    this.layout()
  }
  /** Another name for `updateListLayout`. */
  _resizeContent(): void {
    this.layout()
  }
}

/**
 * The default key of an entry: its own id (`realId`, which may be empty), that of its kind, or that of the table row that
 * it shows.
 */
function idOf(entry: unknown): unknown {
  if (typeof entry !== 'object') return entry
  const { realId, id, row } = (entry ?? {}) as { realId?: unknown; id?: unknown; row?: { id?: unknown } }
  return realId || (id ?? row?.id)
}

import { Label } from '../../engine/page/Label'
import { Toggle, ToggleGroup } from '../../engine/page/Toggle'
import { widget } from '../../engine/page/View'
import { press } from '../../engine/press'
import { onTouch } from '../../engine/touch'
import { ComponentBase } from '../panels/UIBase'
import { viewOf } from '../panels/viewOf'

/**
 * A bar of tabs, one for each child of the node: `<nav class="tabs" data-node="tab">` with a `<button class="tab">` for
 * each. With `data-is-re-pet`, a click on the selected tab calls `onSelectCb` again. With `data-layer-change`, the tabs
 * overlap, with the selected one in front.
 */
export class TabComp extends ComponentBase {
  static override readonly className: string = 'TabComp'

  /** Whether a click on the selected tab calls `onSelectCb` again. */
  isRePet = this.node.settings.isRePet !== undefined
  /** Whether the tabs overlap. */
  layerChange = this.node.settings.layerChange !== undefined
  /** Called when a tab was selected. */
  onSelectCb: ((index: number) => void) | null = null
  /** Called before a change. Returning false refuses it. */
  onSelectCheckCb: ((index: number) => boolean | undefined) | null = null
  #index = -1
  readonly #group = widget(this.node, ToggleGroup)
  readonly #tabs = this.node.children.map(child => widget(child, Toggle))

  override onLoad(): void {
    super.onLoad()
    this.#group.isOwned = true
    for (const [i, tab] of this.#tabs.entries()) this.own(onTouch(tab.node, 'click', () => this.#click(i)))
    this.#updateOrder()
  }

  /** The index of the selected tab; -1 before the first selection. */
  get selectIndex(): number {
    return this.#index
  }
  set selectIndex(index: number) {
    if (index === this.#index) {
      if (this.isRePet && index >= 0) this.onSelectCb?.(index)
      return
    }
    const tab = this.#tabs[index]
    if (!tab) return
    if (this.onSelectCheckCb?.(index) === false) {
      this.#markSelected()
      return
    }
    this.#index = index
    this.#markSelected()
    this.#updateOrder()
    this.onSelectCb?.(index)
  }

  /** Selects a tab when a window opens. Its page is shown again, even if the tab was selected before. */
  open(index: number): void {
    if (index === this.#index) this.onSelectCb?.(index)
    else this.selectIndex = index
  }

  #click(index: number): void {
    if (!this.#tabs[index]?.interactable) return
    // the player may switch pages faster than their requests are answered
    const before = this.#index
    press.withoutWaiting(() => {
      this.selectIndex = index
    })
    press.onSelectionChange(viewOf(this.node) ?? this.node, before, this.#index, this.node)
  }

  /** Marks the selected tab, whatever the toggles did after a click. */
  #markSelected(): void {
    for (const [i, tab] of this.#tabs.entries()) tab.isChecked = i === this.#index
  }

  /** Puts each tab behind the one to its left, and the selected one in front of all. */
  #updateOrder(): void {
    if (!this.layerChange) return
    const count = this.#tabs.length
    for (const [i, tab] of this.#tabs.entries()) tab.node.zIndex = i === this.#index ? count + 1 : count - i
  }

  /** Shows or hides a tab. Hidden tabs leave no gap. */
  setToggleActive(index: number, shown: boolean): void {
    const tab = this.#tabs[index]
    if (tab) tab.node.active = shown
  }
  /** Whether a tab is shown. Undefined if it doesn't exist. */
  getToggleActive(index: number): boolean | undefined {
    return this.#tabs[index]?.node.active
  }
  /** The index of the first tab that is shown; 0 if all are hidden. */
  getFirstActiveIndex(): number {
    const index = this.#tabs.findIndex(tab => tab.node.active)
    return Math.max(0, index)
  }
  /** Selects the first tab that is shown. */
  selectedFirstActive(): void {
    this.selectIndex = this.getFirstActiveIndex()
  }

  /** Enables or disables a tab, which stays visible. */
  setToggleEnableByIndex(index: number, enabled = true): void {
    const tab = this.#tabs[index]
    if (tab) tab.interactable = enabled
  }

  /** Sets a tab's caption, and its copy for the selected state. Tabs without these have the text themselves. */
  setToggleLabel(index: number, text: string): void {
    const tab = this.#tabs[index]?.node
    if (!tab) return
    const name = tab.find('LabelComp') ? 'LabelComp' : 'txt'
    const captions = [tab.find(name), tab.find(`Checkmark/${name}`)].filter(n => n !== null)
    for (const node of captions.length ? captions : [tab]) widget(node, Label).text = text
  }
}

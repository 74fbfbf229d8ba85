import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { ItemChanges } from '../../core/events'
import { StringUtils } from '../../core/StringUtils'
import { itemManager } from '../../needs/itemManager'
import { UIBase } from '../panels/UIBase'
import { ItemPlace } from '../widgets/ItemPlace'
import { costText } from './costText'

interface CostOptions {
  /** The text above the slot. */
  desc?: string
  /** Called when the player wants to put an item in. */
  onAdd?: () => void
  /** Called when the player wants to take the item out. Without it, there is no button for that. */
  onDelete?: (() => void) | undefined
}

/** A slot for an item that something costs, into which the player may put it. */
export default class CostSingleComp extends UIBase {
  static override readonly className: string = 'CostSingleComp'

  readonly txt_desc = this.label('txt_desc')
  readonly cell = this.part('cell', ItemPlace)
  readonly txtCount = this.rich('txtCount')
  /** The button for putting an item in. Once an item has been taken out, the owner has to show it again. */
  readonly btn = this.child('btn')
  /** The button for taking it out. */
  readonly nodeEmpty = this.child('nodeEmpty')
  #itemId: string | number = ''
  #need = 0
  #isBound = false
  #onDelete: (() => void) | undefined

  /** Sets the item. `onAdd` counts only at the first call, since its button keeps that function. */
  init(itemId: string | number, count: number, { desc = '', onAdd, onDelete }: CostOptions = {}): void {
    this.txt_desc.text = desc
    if (!this.#isBound) this.#bind(onAdd)
    this.#onDelete = onDelete
    this.nodeEmpty.active = onDelete !== undefined
    if (onDelete) this.btn.active = false
    this.#itemId = itemId
    this.#need = count
    const isEmpty = StringUtils.isEmpty(itemId)
    this.cell.node.active = !isEmpty
    if (!isEmpty) this.cell.init({ id: itemId, count: 1 }, { showCount: false, showBinded: false })
    this.#refresh()
  }

  #bind(onAdd: (() => void) | undefined): void {
    this.#isBound = true
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, (changes?: ItemChanges) => {
      if (!changes || changes[this.#itemId]) this.#refresh()
    })
    this.addClickEvent(this.nodeEmpty, () => this.#onDelete?.())
    if (!onAdd) return
    this.addClickEvent(this.btn, onAdd)
    this.btn.active = true
  }

  #refresh(): void {
    const isEmpty = StringUtils.isEmpty(this.#itemId)
    this.txtCount.text = isEmpty ? '' : costText(itemManager.getAllItemCountById(this.#itemId), this.#need)
  }

  /** Empties the slot. */
  clearItem(): void {
    this.#itemId = ''
    this.cell.node.active = false
    this.#refresh()
  }
}

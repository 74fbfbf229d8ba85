import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Component } from '../../engine/Component'
import type { Gestures } from '../../engine/touch'
import { cdManager } from '../../needs/cdManager'
import type { ItemRecord } from '../../needs/itemManager'
import { itemManager } from '../../needs/itemManager'
import { msgManager } from '../../needs/msgManager'
import { UiUtils } from '../panels/UiUtils'
import { CdMaskComp } from '../widgets/CdMaskComp'
import { DragBase } from './DragBase'
import { DragGroup, type Draggable, itemOf } from './dragging'

/** The error text for items that the player has to keep. */
const CANT_BE_THROWN_AWAY = 'e_item21'

/** The item slot inside the cell, which the `items` room provides. */
export interface ItemCellView extends Component {
  clear(): void
  init(item: ItemRecord, options: object): void
  /** Sets the handlers for clicks, instead of the former ones. */
  registerHandler(taps: Taps): void
  /** Marks equipment that is better than the worn piece, or removes the mark. Returns whether the item is marked. */
  showBetterIcon(on: boolean): boolean
}
/** The handlers for clicks on a cell. */
export type Taps = Pick<Gestures, 'click' | 'doubleClick'>

export interface CellOption {
  /** The container to which the cell belongs: the bag, the storage, .. */
  currentIndexX: number
  /** The slot in that container. */
  currentIndexY: number
  dragGroup: DragGroup
  scale: number
  /** Nothing reads this yet. */
  showRecommend: boolean
}

/** The width and height of a cell. */
const CELL_SIZE = 72

/** A cell of the bag, the storage or the worn equipment. Items can be dragged between cells. */
export class DragCell extends DragBase {
  static override readonly className: string = 'DragCell'

  readonly item = this.node.find('item')?.getComponent('ItemCell') as ItemCellView | null
  readonly cdMask = this.getChild(this.node, 'cdMask', CdMaskComp)
  option: CellOption = {
    currentIndexX: 0,
    currentIndexY: 0,
    dragGroup: DragGroup.Bag,
    scale: 1,
    showRecommend: false,
  }
  #taps: Taps = {}

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CD_CHANGE, () => this.#showCoolDown())
    // a locked cell hides its item slot, which otherwise handles the clicks
    const lock = this.node.find('lock')
    if (!lock) return
    UiUtils.bindNode(
      lock,
      touch => this.#taps.click?.(touch),
      touch => (this.#taps.doubleClick ?? this.#taps.click)?.(touch),
    )
  }

  setOption(option: Partial<CellOption>): void {
    Object.assign(this.option, option)
    this.dragGroup = this.option.dragGroup
    this.node.scale = this.option.scale
  }

  /** Sets the handlers for clicks on the cell, instead of the former ones. */
  registerHandler(taps: Taps): void {
    this.#taps = taps
    this.item?.registerHandler(taps)
  }

  /**
   * Shows an item, a slot that isn't open yet ("lock"), or an empty slot. With `isAuto`, the cell also opens the item's
   * tip.
   */
  init(item?: ItemRecord | 'lock' | null, isAuto = true): void {
    // if there still is an item, its open tooltip and a started double click must survive
    if (!item || item === 'lock') this.item?.clear()
    this.cdMask?.reset()
    this.dragSpriteFrame = ''
    this.dataSource = item ?? null
    this.#show('lock', item === 'lock')
    this.isDragAble = typeof item === 'object' && item !== null
    if (this.item) this.item.node.active = item !== 'lock'
    if (!item || item === 'lock' || !this.item) return
    const inBag = this.option.dragGroup === DragGroup.Bag
    const showBinded = !itemManager.hidesBinding(item.currentIndexX ?? -1)
    this.item.init(item, { showPoint: inBag, showBtnCheck: false, isAuto, showBinded })
    this.item.registerHandler(this.#taps)
    this.item.showBetterIcon(inBag)
    this.dragSpriteFrame = `itemicon/${itemManager.getCfgById(item.id)?.iconId ?? 'defaultitem'}.png`
    this.cdMask?.initData({ size: CELL_SIZE })
    this.#showCoolDown()
  }

  /** Shows the rest of the item's cooldown, which it may share with a group of items. Equipment has none. */
  #showCoolDown(): void {
    const item = itemOf(this)
    const row = item && !itemManager.isEquipment(item.id) ? itemManager.getCfgById(item.id) : undefined
    if (item && row) this.cdMask?.runCd(cdManager.getLeftTime(row.useCD ?? item.id), row.useCDPars ?? 0)
  }

  /** Shows or hides the two frames of a selected cell, if its HTML has them. */
  setSelected(on: boolean): void {
    this.#show('selectBg', on)
    this.#show('selectBg1', on)
  }
  showOrHideBg(on: boolean): void {
    this.#show('bg', on)
  }
  #show(name: string, on: boolean): void {
    const node = this.node.find(name)
    if (node) node.active = on
  }

  override onItemDrop(source: Draggable): void {
    const item = itemOf(source)
    if (!item || this.dataSource === 'lock') return
    super.onItemDrop(source)
    const { currentIndexX, currentIndexY } = this.option
    const [from, to] = [source.dragGroup, this.dragGroup]
    if (to === DragGroup.Equip && from === DragGroup.Bag) itemManager.putOnEquip(item)
    else if (from === DragGroup.Bag || from === DragGroup.Storage)
      itemManager.movePosition(item, currentIndexX, currentIndexY)
    else if (from === DragGroup.Equip && to === DragGroup.Bag) itemManager.takeOffEquip(item)
  }

  /** Dropped outside all cells: asks the player whether to throw the item away. */
  override onItemDelete(): void {
    const item = itemOf(this)
    if (!item || this.dragGroup !== DragGroup.Bag) return
    const row = itemManager.getCfgById(item.id)
    if (row && !row.discard) msgManager.showError(CANT_BE_THROWN_AWAY)
    else itemManager.dropDelete(item, { isSlip: true })
  }
}

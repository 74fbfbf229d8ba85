import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { ItemChanges } from '../../core/events'
import { MyLog } from '../../core/MyLog'
import { itemManager } from '../../needs/itemManager'
import { UIBase } from '../panels/UIBase'
import { PopManager } from '../questions/PopManager'
import { TipsComp } from '../tips/TipsComp'
import { TIPS_TYPE } from '../tips/TipsManager'
import { costText, outlined } from './costText'

export interface ItemCostOptions {
  /** Whether the needed amount is shortened, like the owned one: "12万". */
  format?: boolean
  /**
   * Whether the add button appears whenever there are too few. Otherwise it appears only if the game can say where to
   * get more.
   */
  showAdd?: boolean
  /** The text between the two amounts. */
  join?: string
  /** The size of the picture. By default, the styles decide. */
  width?: number
  height?: number
}

/** Shows how many pieces of an item something costs, and how many the player has. */
export default class ItemCostComp extends UIBase {
  static override readonly className: string = 'ItemCostComp'

  readonly txt_xhlabel = this.label('txt_xhlabel')
  readonly icon_btn = this.child('icon_btn')
  readonly img_icon = this.sprite('icon_btn/img_icon')
  readonly tips = this.part('icon_btn/img_icon', TipsComp)
  readonly item_num = this.rich('item_num')
  readonly btnAdd = this.child('btnAdd')
  #itemId: string | number = ''
  #need = 0
  #options: ItemCostOptions = {}
  #isEnough = false

  override onLoad(): void {
    this.addClickEvent(this.btnAdd, () => this.onShowHelpDlg())
  }

  /** Sets the item and the needed amount. Without options, those of the last call stay. */
  init(itemId: string | number, needCount: number, options?: ItemCostOptions): void {
    if (!itemManager.getCfgById(itemId)) {
      MyLog.error('未找到配置', itemId)
      return
    }
    this.#itemId = itemId
    this.#need = Number(needCount)
    if (options) this.#options = options
    // a hidden page isn't drawn, because its window calls this again when it shows the page
    if (!this.node.running) return
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, this.#onItems, this)
    this.tips.setData({ id: itemId }, TIPS_TYPE.ITEM_TIPS)
    this.#refresh()
  }

  readonly #onItems = (changes?: ItemChanges): void => {
    if (!changes || changes[this.#itemId]) this.#refresh()
  }

  #refresh(): void {
    const { format, showAdd, join, width = 0, height = 0 } = this.#options
    const have = itemManager.getAllItemCountById(this.#itemId)
    this.#isEnough = have >= this.#need
    this.img_icon.node.setSize(width, height)
    this.loadRemoteImg(itemManager.getItemIcon(this.#itemId), this.img_icon)
    this.item_num.text = outlined(costText(have, this.#need, { isShort: format, join }))
    const isOffered = showAdd || DataAPI.getGameHelpCfgByItemId(this.#itemId) !== undefined
    this.showAddBtn(!this.#isEnough && isOffered)
  }

  /** Whether the player has enough. */
  getCostReady(): boolean {
    return this.#isEnough
  }
  showAddBtn(show = true): void {
    this.btnAdd.active = show
  }
  /** Shows the ways to obtain more of the item. */
  onShowHelpDlg(): void {
    PopManager.openHelp(this.#itemId)
  }
}

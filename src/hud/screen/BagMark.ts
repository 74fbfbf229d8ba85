import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { RECYCLING_PAGE } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { ItemChanges } from '../../core/events'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { ItemManager } from '../../items/things/ItemManager'
import { hbManager } from '../../needs/hbManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'

/** The number of free slots at which the bag counts as full, if the tables don't say it. */
const FULL = 5
/**
 * How many times a full bag may lead to the offer to exchange equipment for red packets. Occasions on which nothing
 * could be offered count, too.
 */
const MOST_OCCASIONS = 2

/** The sign next to the bag's button that the bag is full. */
export class BagMark extends ComponentBase {
  static override readonly className: string = 'BagMark'

  readonly btnBagFull = this.child('btn_bag/btnBagFull')
  /** The hint with a button for recycling, which players with a diamond card get in place of `BagFullPanelUI`. */
  readonly bagFullNode = this.child('bagFullNode')
  readonly recy_btn = this.button('bagFullNode/recy_btn', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.BagPanel, RECYCLING_PAGE),
  )

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, changes => this.dealItemChange(changes))
    this.dealItemChange()
  }

  dealItemChange(changes?: ItemChanges): void {
    this.#takeBackRedPackets()
    const free = ItemManager.getLeftBagNum()
    const limit = DataManager.getGlobalInt('bagFullTipNum')
    const isFull = free <= (Number.isNaN(limit) ? FULL : limit)
    this.btnBagFull.active = isFull
    if (!isFull || GameAPI.me.isBagFullNotShow) {
      UIManager.instance?.closePanel(PANEL_ID.BagFullPanelUI)
      this.bagFullNode.active = false
      return
    }
    const hasDiamondCard = Boolean(GameAPI.getPlayerValue(ATT.attr_zuanshi_vip))
    const areHintsOpen = this.node.find('tiShengComp')?.active === true
    if (hasDiamondCard) this.bagFullNode.active = true
    // the panel would cover the list of hints
    else if (!areHintsOpen) UIManager.instance?.showPanel(PANEL_ID.BagFullPanelUI)
    this.#offerRedPackets(changes !== undefined)
  }

  /** Withdraws an offer that the player hasn't seen yet, if he has put on the equipment for which it was made. */
  #takeBackRedPackets(): void {
    const { instance: ui } = UIManager
    if (!ui?.isOffered(PANEL_ID.HBRecyclePanel) || ui.isOpened(PANEL_ID.HBRecyclePanel)) return
    if (!hbManager.checkDanJianRed()) ui.closePanel(PANEL_ID.HBRecyclePanel)
  }
  /**
   * Offers red packets for a piece in the bag, if there is such a piece. `hasChanged` is false when the screen opens
   * and when all items were loaded again: that isn't the moment for an offer, but counts as one of the occasions.
   */
  #offerRedPackets(hasChanged: boolean): void {
    if (UIManager.instance?.isOffered(PANEL_ID.HBRecyclePanel)) return
    const occasions = Number(UserConfigManager.getConfigVal(UserConst.bag_full_num, 0))
    if (occasions >= MOST_OCCASIONS) return
    UserConfigManager.setConfig(UserConst.bag_full_num, occasions + 1)
    if (hasChanged && hbManager.checkDanJianRed()) UIManager.instance?.offerPanel(PANEL_ID.HBRecyclePanel)
  }
}

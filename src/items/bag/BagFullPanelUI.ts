import { RECYCLING_PAGE } from '../../config/enums'
import { ConfigAPI } from '../../core/ConfigAPI'
import { GameAPI } from '../../core/GameAPI'
import type { Node } from '../../engine/Node'
import { stage } from '../../engine/page/stage'
import { vipManager } from '../../needs/vipManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow, mayOpen, SPONSORS } from '../../ui/panels/windows'

/** Pixels by which the middle of the hint is above the lower edge of the button. */
const RAISED_BY = 50
const BUTTON = 'UILayer/BottomLayer/MainUI/MainRightBottomUI/btn_bag'

/** The hint next to the bag's button when the bag is nearly full: it leads to recycling and to its automatic form. */
export default class BagFullPanel extends UIPanel {
  readonly btnAuto = this.button('btnAuto', () => {
    GameAPI.me.bagFullZanZhuGuide = true
    UIManager.instance?.showOrHidePanel(...SPONSORS)
  })
  // with `par1` the page of recycling also opens for players without its privilege
  readonly btnRecycle = this.button('btnRecycle', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.BagPanel, { par1: RECYCLING_PAGE }),
  )
  readonly noMore = this.toggle('noMore', on => {
    GameAPI.me.isBagFullNotShow = on
  })

  override onLoad(): void {
    super.onLoad()
    this.mark('phone', ConfigAPI.isMobile)
    this.own(stage.onResize(() => this.updatePos()))
  }

  override draw(): void {
    // players with automatic recycling don't need to be shown where to get it
    this.btnAuto.node.active = mayOpen(...SPONSORS) && !vipManager.checkPermission('AutoRecycle')
    this.btnRecycle.node.active = hasWindow(PANEL_ID.RecyleView)
    this.noMore.isChecked = GameAPI.me.isBagFullNotShow
    if (this.btnAuto.node.active || this.btnRecycle.node.active) this.updatePos()
    else this.closeSelf()
  }

  get #button(): Node | null {
    return UIManager.instance?.node.parent?.find(BUTTON) ?? null
  }

  /** Places the hint to the left of the bag's button, under all other windows. On phones the styles place it. */
  updatePos(): void {
    this.node.siblingIndex = 0
    if (ConfigAPI.isMobile) return
    const button = this.#button
    const { parent } = this.node
    if (!button || !parent) return
    const { width, height } = button.measure()
    const screen = button.toScreen()
    const middle = parent.fromScreen(screen.x, screen.y)
    // half a button's width stays free between them, so that the button can still be pressed
    this.node.setPosition(middle.x - width - this.node.measure().width / 2, middle.y - height / 2 + RAISED_BY)
  }

  override update(): void {
    if (!this.#button?.running) this.closeSelf()
  }
}

import { ConfigAPI } from '../../core/ConfigAPI'
import { GameAPI } from '../../core/GameAPI'
import type { Node } from '../../engine/Node'
import { stage } from '../../engine/page/stage'
import { vipManager } from '../../needs/vipManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow, mayOpen, SPONSORS } from '../../ui/panels/windows'

const BUTTON = 'UILayer/BottomLayer/MainUI/MainRightBottomUI/btn_bag'

/** Beside the bag's button while there is hardly room in the bag: the ways out. */
export default class BagFullPanel extends UIPanel {
  readonly btnAuto = this.button('btnAuto', () => {
    GameAPI.me.bagFullZanZhuGuide = true
    UIManager.instance?.showOrHidePanel(...SPONSORS)
  })
  readonly btnRecycle = this.button('btnRecycle', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.BagPanel, { par1: '2' }),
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
    // with the right there is no need to be led to it
    this.btnAuto.node.active = mayOpen(...SPONSORS) && !vipManager.checkPermission('AutoRecycle')
    this.btnRecycle.node.active = hasWindow(PANEL_ID.RecyleView)
    this.noMore.isChecked = GameAPI.me.isBagFullNotShow
    if (this.btnAuto.node.active || this.btnRecycle.node.active) this.updatePos()
    else this.closeSelf()
  }

  get #button(): Node | null {
    return UIManager.instance?.node.parent?.find(BUTTON) ?? null
  }

  /** It stands to the left of the button, under all other windows. On phones there are other buttons. */
  updatePos(): void {
    this.node.siblingIndex = 0
    if (ConfigAPI.isMobile) return
    const button = this.#button
    const { parent } = this.node
    if (!button || !parent) return
    const { width, height } = button.measure()
    const screen = button.toScreen()
    const at = parent.fromScreen(screen.x, screen.y)
    // its right edge: the button itself can still be reached
    this.node.setPosition(at.x - width - this.node.measure().width / 2, at.y - height / 2 + 50)
  }

  override update(): void {
    if (!this.#button?.running) this.closeSelf()
  }
}

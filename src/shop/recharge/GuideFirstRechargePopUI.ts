import { DataManager } from '../../config/DataManager'
import type { Node } from '../../engine/Node'
import { targetOf } from '../../tasks/guide/targets'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { BUBBLE, hasPaid } from './firstDays'

/** Hangs below the button of the first recharge, and leads to its window. */
export default class GuideFirstRechargePop extends UIPanel {
  override onLoad(): void {
    super.onLoad()
    this.click('bg', () => {
      UIManager.instance?.showPanel(PANEL_ID.FirstrechargePanel)
      this.closeSelf()
    })
  }

  override refresh(): void {
    this.node.siblingIndex = 0
    if (hasPaid()) this.closeSelf()
    else this.update()
  }

  get #button(): Node | null {
    const step = DataManager.getData('GuideArrowCfg', BUBBLE)
    return step ? targetOf(step) : null
  }

  override update(): void {
    const button = this.#button
    const { parent } = this.node
    if (!button?.running || !parent) {
      this.closeSelf()
      return
    }
    const { x, y } = button.toScreen(0, -button.measure().height / 2)
    const at = parent.fromScreen(x, y)
    this.node.setPosition(at.x, at.y)
  }
}

import { ACTIVE_IDS } from '../../../config/enums'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import UIManager from '../../../ui/panels/UIManager'
import { ActiveManager } from '../../state/ActiveManager'
import { RewardPage } from '../RewardPage'

/** Rewards for treasure hunts, with a button that leads to the hunt. */
export abstract class HuntPage extends RewardPage {
  /** The ids of the hunts that count. The button leads to the first one that is running. */
  protected abstract readonly hunts: readonly string[]
  readonly btnToBoss = this.button('btnToBoss', () => this.#go())

  /** The hunt to which the button leads. */
  get #hunt(): string | undefined {
    return this.hunts.find(id => ActiveManager.instance.getLeftTime(id) > 0)
  }
  override draw(): void {
    super.draw()
    this.btnToBoss.node.active = this.#hunt !== undefined
  }
  #go(): void {
    if (this.#hunt)
      UIManager.instance?.showPanel(PANEL_ID.ActivityPanel, {
        hdId: ACTIVE_IDS.Activity_kfhd,
        tab: this.#hunt,
      })
  }
}

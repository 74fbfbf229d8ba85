import { PfManger } from '../../platform/channel/PfManger'
import { UIPanel } from '../../ui/panels/UIPanel'
import SwordPlan from './SwordPlan'

/** The window of the four swords. In Drovan editions they are sold for charms, too. */
export default class BaFuPanel extends UIPanel {
  readonly body = this.part('body', SwordPlan)

  override refresh(page?: unknown): void {
    this.body.open(page, { hasCharms: PfManger.isDrovan })
  }
  override draw(): void {
    this.body.draw()
  }
}

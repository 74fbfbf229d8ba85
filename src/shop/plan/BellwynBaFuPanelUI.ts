import { UIPanel } from '../../ui/panels/UIPanel'
import SwordPlan from './SwordPlan'

/** The window of the four swords that the page of soul rings opens in Bellwyn editions: they only cost real money. */
export default class BellwynBaFuPanel extends UIPanel {
  readonly body = this.part('body', SwordPlan)

  override refresh(page?: unknown): void {
    this.body.open(page)
  }
  override draw(): void {
    this.body.draw()
  }
}

import './guides.css'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The base of small reminders that lead to a window when they are pressed. */
export abstract class GuideOffer extends UIPanel {
  protected abstract lead(): void

  override onLoad(): void {
    super.onLoad()
    this.click('btnPet', () => {
      this.lead()
      this.closeSelf()
    })
  }
}

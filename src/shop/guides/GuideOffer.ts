import './guides.css'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The base of small reminders that lead to a window when they are pressed. */
export abstract class GuideOffer extends UIPanel {
  /** Opens the window to which the reminder leads. */
  protected abstract openWindow(): void

  override onLoad(): void {
    super.onLoad()
    // the whole reminder, whatever it is about
    this.click('btnPet', () => {
      this.openWindow()
      this.closeSelf()
    })
  }
}

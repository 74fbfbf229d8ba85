import './guides.css'
import { UIPanel } from '../../ui/panels/UIPanel'

/** A small offer: pressing it leads to the window that has more. */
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

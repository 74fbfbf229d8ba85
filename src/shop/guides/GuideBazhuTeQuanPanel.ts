import UIManager from '../../ui/panels/UIManager'
import { SPONSORS } from '../../ui/panels/windows'
import { GuideOffer } from './GuideOffer'

/** The reminder about the diamond sponsorship (钻石特权), which links in the tables open. */
export default class GuideBazhuTeQuanPanel extends GuideOffer {
  readonly bgSprite = this.sprite('btnPet/bgSprite')

  /** The caller may choose another picture. */
  override refresh(params?: { img?: string } | null): void {
    if (params?.img) this.bgSprite.frame = params.img
  }
  protected openWindow(): void {
    UIManager.instance?.showPanel(...SPONSORS)
  }
}

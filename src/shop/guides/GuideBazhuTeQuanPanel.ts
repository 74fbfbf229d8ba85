import UIManager from '../../ui/panels/UIManager'
import { SPONSORS } from '../../ui/panels/windows'
import { GuideOffer } from './GuideOffer'

/** Tells of the diamond privilege, and leads to where one has it. Command links open it. */
export default class GuideBazhuTeQuanPanel extends GuideOffer {
  readonly bgSprite = this.sprite('btnPet/bgSprite')

  /** The caller may name another picture. */
  override refresh(params?: { img?: string } | null): void {
    if (params?.img) this.bgSprite.frame = params.img
  }
  protected lead(): void {
    UIManager.instance?.showPanel(...SPONSORS)
  }
}

import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { GuideOffer } from './GuideOffer'

/** Tells of the privileges that come with the server's own plan. Command links open it. */
export default class GuideBazhuTeQuanPanel extends GuideOffer {
  readonly bgSprite = this.sprite('btnPet/bgSprite')

  /** The caller may name another picture. */
  override refresh(params?: { img?: string } | null): void {
    if (params?.img) this.bgSprite.frame = params.img
  }
  protected lead(): void {
    UIManager.instance?.showPanel(PfManger.isBellwyn ? PANEL_ID.BellwynBaFuPanel : PANEL_ID.BaFuPanel)
  }
}

import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { GuideOffer } from './GuideOffer'

/** Opened by a book about healing without the skill: says where it comes from. */
export default class GuideZhiLiaoShuPanel extends GuideOffer {
  protected lead(): void {
    UIManager.instance?.showPanel(PANEL_ID.FirstrechargePanel)
  }
}

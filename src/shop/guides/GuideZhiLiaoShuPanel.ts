import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { GuideOffer } from './GuideOffer'

/** The reminder for players who use a book of healing without having the skill: it leads to where they get it. */
export default class GuideZhiLiaoShuPanel extends GuideOffer {
  protected openWindow(): void {
    UIManager.instance?.showPanel(PANEL_ID.FirstrechargePanel)
  }
}

import { ActiveManager } from '../../activities/state/ActiveManager'
import { rows } from '../../core/rowQueries'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'

/** The window of the partner (伙伴), who fights at the player's side. */
export default class PartnerPanel extends TabPanel {
  readonly pages = [
    { title: '伙 伴', view: PANEL_ID.PartnerInfoView, dots: [RedPointId.petUp] },
    { title: '幻 化', view: PANEL_ID.PartnerSkinView, dots: [RedPointId.petSkinUp] },
    { title: '神 宠', view: PANEL_ID.PetUpView },
  ]

  /** The last page is shown only while it has something for sale. */
  protected override isOffered(page: TabPage): boolean {
    return super.isOffered(page) && (page.view !== PANEL_ID.PetUpView || isSkinForSale())
  }
}

const isSkinForSale = (): boolean =>
  rows('HuoBanSkinCfg').some(
    ({ zanzhuidid }) => zanzhuidid && ActiveManager.instance.activeOpenByCfg(zanzhuidid),
  )

import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { GroupPage } from './GroupPage'
import { BossPage, type PageRules } from './groups'

/** The page of the bosses of Pangu (盘古), who live on cross-server maps. */
export default class PanGuBossView extends GroupPage {
  static override readonly className: string = 'PanGuBossView'

  readonly rules: PageRules = {
    tabType: BossPage.PANGU,
    hidesFifthCategory: true,
    countsKills: true,
    travelsUnchecked: true,
  }
  protected override readonly host = PANEL_ID.PanGuBossPanel
}

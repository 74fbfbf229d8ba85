import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { GroupPage } from './GroupPage'
import { BossPage, type PageRules } from './groups'

/** The boss finder's page of rare bosses (稀有). */
export default class XiYouBossView extends GroupPage {
  static override readonly className: string = 'XiYouBossView'

  readonly rules: PageRules = { tabType: BossPage.RARE, isLocal: true, hasLevels: true, countsKills: true }
  protected override readonly host = PANEL_ID.JzBossPanel
}

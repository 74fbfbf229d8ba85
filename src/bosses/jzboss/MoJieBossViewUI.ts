import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { GroupPage } from './GroupPage'
import { BossPage, type PageRules } from './groups'

/** The boss finder's page of the demons' realm (魔界). */
export default class MoJieBossView extends GroupPage {
  static override readonly className: string = 'MoJieBossView'

  readonly rules: PageRules = {
    tabType: BossPage.DEMON_REALM,
    hidesFifthCategory: true,
    hasLevels: true,
    countsKills: true,
  }
  protected override readonly host = PANEL_ID.JzBossPanel
}

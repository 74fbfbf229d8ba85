import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { GroupPage } from './GroupPage'
import { BossPage } from './groups'

/** The boss finder's page of the demons' realm (魔界). */
export default class MoJieBossView extends GroupPage {
  static override readonly className: string = 'MoJieBossView'

  readonly rules = {
    tabType: BossPage.DEMON_REALM,
    opensFifthLater: true,
    hasLevels: true,
    countsKills: true,
  }
  protected override readonly host = PANEL_ID.JzBossPanel
}

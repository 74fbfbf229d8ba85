import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { GroupPage } from './GroupPage'
import { BossPage, type PageRules } from './groups'

/** The boss finder's page of rulers (主宰), each on a map of its own. */
export default class ZhuZaiBossView extends GroupPage {
  static override readonly className: string = 'ZhuZaiBossView'

  readonly rules: PageRules = { tabType: BossPage.RULERS, isRuler: true }
  protected override readonly host = PANEL_ID.JzBossPanel
}

import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { GroupPage } from './GroupPage'

/** The bosses between the servers. */
export default class PanGuBossView extends GroupPage {
  static override readonly className: string = 'PanGuBossView'

  readonly rules = { tabType: 14, keepsFifth: true, countsKills: true, isFree: true }
  protected override readonly host = PANEL_ID.PanGuBossPanel
}

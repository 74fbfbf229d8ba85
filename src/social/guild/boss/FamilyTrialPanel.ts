import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { UIPanel } from '../../../ui/panels/UIPanel'

/** The window of the guild trial (行会试炼). */
export default class FamilyTrialPanel extends UIPanel {
  override onLoad(): void {
    super.onLoad()
    this.showSubUI(PANEL_ID.FamilyTrialViewUI, this.child('subNode'))
  }
}

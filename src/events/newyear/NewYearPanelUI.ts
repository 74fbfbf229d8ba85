import ActivityPanel from '../../activities/window/ActivityPanelUI'
import { ACTIVE_IDS } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import './festive.css'

/** The window of the new year festival, with a tab for each activity. */
export default class NewYearPanel extends ActivityPanel {
  protected override readonly home = ACTIVE_IDS.Activity_lxdy

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SKIP_NEWYEAR_PANEL, activity => this.showTab(activity))
  }
}

import type { ActivityRow } from '../../activities/pages/ActivityPage'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { ActivityHall } from '../../activities/window/ActivityHall'
import { ACTIVE_IDS } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'

/** The window of the double festival (双旦庆典). */
export default class SDActivityPanel extends ActivityHall {
  protected readonly home = ACTIVE_IDS.Activity_sdkh
  protected readonly system = 'so_sdhuodong'

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SKIP_NEWYEAR_PANEL, activity => {
      this.listCom.selectedId = this.listCom.data.findIndex(({ id }) => id === activity)
    })
  }

  protected tabsOf(group: string): ActivityRow[] {
    const { operationActivitys } = ActiveManager.instance
    return (
      operationActivitys
        // only activities for players of this level
        .filter(({ activityId }) => ActiveManager.instance.activeOpenByCfg(activityId))
        .flatMap(
          ({ activityId: id }) =>
            ActiveConfigManager.getOpenSvrActive(id) ?? ActiveConfigManager.getOperaActiveById(id) ?? [],
        )
        // activities without an `index` have no tab here
        .filter(({ hdId, index = 0 }) => hdId === group && index > 0)
        .sort((a, b) => (a.index ?? 0) - (b.index ?? 0))
    )
  }
}

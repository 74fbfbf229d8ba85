import { ACTIVE_IDS } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { MyLog } from '../../core/MyLog'
import { rows } from '../../core/rowQueries'
import type { SysOpenRow } from '../../hud/tables'
import type { ActivityRow } from '../pages/ActivityPage'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'
import { ActivityHall } from './ActivityHall'

/** Added to the `index` of activities that the server starts, so that their tabs follow the others. */
const AFTER_OTHERS = 1_000_000
/** The weekly welfare, which is shown only while the server has switched it on. */
const WEEKLY_WELFARE = 'yy_qifl'

/** The window of the halls of activities. */
export default class ActivityPanel extends ActivityHall {
  protected readonly home: string = ACTIVE_IDS.Activity_kfhd
  readonly txtTitle = this.label('txtTitle')

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ACTIVE_UPDATE_PANEL, () => this.node.running && this.draw())
    events.addEvent(EventType.JUMP_WEEK_ZHUANPAN_BUY_PANEL, activity => this.showTab(activity))
  }
  /** The button of the current hall. */
  get #button(): SysOpenRow | undefined {
    return rows('SysOpenCfg').find(({ activityId }) => activityId === this.hdId)
  }
  protected get system(): string {
    return this.#button?.id ?? ''
  }
  protected override updateTabs(): void {
    super.updateTabs()
    // the title is the name of the button, with spaces between the characters
    this.txtTitle.text = [...(this.#button?.name ?? '活动')].join(' ')
  }
  /** Selects the tab of an activity, also if it is in another hall. */
  protected showTab(activity: string): void {
    const index = this.listCom.data.findIndex(({ id }) => id === activity)
    const { hdId } = ActiveConfigManager.getOpenSvrActive(activity) ?? {}
    if (index >= 0) this.listCom.selectedId = index
    else if (hdId) this.refresh({ hdId, tab: activity })
  }

  protected tabsOf(hall: string): ActivityRow[] {
    const tabs = new Set<ActivityRow>()
    for (const { activityId: id } of ActiveManager.instance.operationActivitys) {
      if (ActiveManager.instance.getLeftTime(id) <= 0) continue
      const row = ActiveConfigManager.getOperaActiveById(id) ?? ActiveConfigManager.getOpenSvrActive(id)
      if (!row) MyLog.log(`找不到活动${id}`)
      else if (row.hdId === hall && isSwitchedOn(row) && isForPlayer(row)) tabs.add(row)
    }
    return [...tabs].sort((a, b) => positionOf(a) - positionOf(b))
  }
}

const isSwitchedOn = ({ id }: ActivityRow): boolean =>
  id !== WEEKLY_WELFARE || ActiveManager.instance.serverActiveStatus.get(id) === 1
/** Whether the activity is open at the player's level. */
const isForPlayer = ({ id, openType }: ActivityRow): boolean =>
  openType === undefined || ActiveManager.instance.activeOpenByCfg(id)
/**
 * The number by which tabs are sorted: first activities with dates, then those that the server starts, then those
 * without an `index`.
 */
function positionOf({ id, index }: ActivityRow): number {
  if (!index) return Number.MAX_SAFE_INTEGER
  const isStartedByServer = ActiveConfigManager.getOperaActiveById(id) !== undefined
  return isStartedByServer ? index + AFTER_OTHERS : index
}

import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { getForceStatus, updateForceRedStatus } from '../../hud/redpoints/forcedDots'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow } from '../../ui/panels/windows'
import type { ActivityRow, PageParams } from '../pages/ActivityPage'
import ActivityTab from './ActivityTab'

/** The id of a hall; or an object that also has the id of an activity and a parameter for its page. */
export type HallParams = string | { hdId?: string; tab?: string; index?: unknown } | null | undefined

/**
 * The window of a hall, with a tab for each of its running activities. Its HTML has
 * `<nav class="tabs side scroll" data-node="listCom">` of `activities/ActivityTab`, and a "subNode" for the page of the
 * selected activity. Subclasses return the activities of a hall.
 */
export abstract class ActivityHall extends UIPanel {
  /** The id of the hall that is shown by default. */
  protected abstract readonly home: string
  /** The id of its button on the main screen. */
  protected abstract readonly system: string
  /** The running activities of a hall, in the order of their tabs. */
  protected abstract tabsOf(group: string): ActivityRow[]

  readonly listCom = this.list('listCom', ActivityTab)
  readonly subNode = this.child('subNode')
  hdId = ''
  selectIndex = -1
  /** The parameter for the next page that is opened. */
  subParams: unknown = null

  override onLoad(): void {
    super.onLoad()
    this.listCom.selectedCallBack = (_tab, index, _before, row) => this.onSelectTab(index, row)
  }

  override refresh(params?: HallParams): void {
    const { hdId, tab, index } = typeof params === 'string' ? { hdId: params } : (params ?? {})
    this.hdId = hdId ?? this.home
    this.updateTabs()
    // the id of an activity and, after a ";", a parameter for its page
    const [, pageParameter] = tab?.split(';') ?? []
    this.subParams = pageParameter ?? index ?? null
    this.listCom.selectNearest(this.listCom.data.findLastIndex(({ id }) => tab?.includes(id)))
  }
  /** Updates the tabs when activities begin or end. The selected one stays, unless it is over. */
  override draw(): void {
    const selectedBefore = this.listCom.selected?.id
    this.updateTabs()
    const { selected, selectedId } = this.listCom
    if (selected && selected.id === selectedBefore) this.selectIndex = selectedId
    else this.listCom.selectNearest(0)
  }
  protected updateTabs(): void {
    const tabs = this.tabsOf(this.hdId).filter(({ viewId = '' }) => hasWindow(viewId))
    this.listCom.data = tabs
    this.subNode.active = tabs.length > 0
  }

  protected onSelectTab(index: number, row: ActivityRow | undefined): void {
    this.selectIndex = index
    if (!row) return
    if (getForceStatus(this.hdId, row.id)) {
      updateForceRedStatus(this.hdId, row.id)
      this.listCom.updateItem(index)
      EventUtils.instance.emit(EventType.ACTIVE_LOCAL_STATUS_REFRESH, { id: this.system })
    }
    const params: PageParams = { data: row, pars: this.subParams }
    this.subParams = null
    this.showSubUI(row.viewId ?? '', this.subNode, params)
  }
}

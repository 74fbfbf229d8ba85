import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { getForceStatus, updateForceRedStatus } from '../../hud/redpoints/forcedDots'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow } from '../../ui/panels/windows'
import type { ActivityRow, PageParams } from '../pages/ActivityPage'
import ActivityTab from './ActivityTab'

/** What the window opens with: the id of a hall, or `HallTarget`. */
export type HallParams = string | HallTarget | null | undefined
interface HallTarget {
  /** The id of the hall. */
  hdId?: string
  /** The id of the activity whose tab is selected and, after a ";", a parameter for its page. */
  tab?: string
  /** A parameter for the page, if `tab` has none. */
  index?: unknown
}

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
  protected abstract tabsOf(hall: string): ActivityRow[]

  readonly listCom = this.list('listCom', ActivityTab)
  readonly subNode = this.child('subNode')
  /** The id of the hall that is shown. */
  hdId = ''
  /** The index of the selected tab. */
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
    const [, pageParameter] = tab?.split(';') ?? []
    this.subParams = pageParameter ?? index ?? null
    // `tab` contains the ids of two tabs if one id is a part of the other: then the later one is selected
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
    // some red dots stay until the player has opened the tab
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

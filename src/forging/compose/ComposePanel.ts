import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { mark } from '../../engine/page/PageSkin'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'

interface Page extends TabPage {
  /** The red dot of the tab. */
  dot: RedPointId
}

/** The window of the furnace (熔炉), with pages for making, decomposing, advancing and forging. */
export default class ComposePanel extends TabPanel<Page> {
  readonly pages = [
    { title: '合 成', view: PANEL_ID.ComposeView, dot: RedPointId.hecheng },
    { title: '分 解', view: PANEL_ID.DecomposeView, dot: RedPointId.decompose },
    { title: '进 阶', view: PANEL_ID.JinJieView, system: 'so_zbjinjie', dot: RedPointId.jinjie },
    { title: '打 造', view: PANEL_ID.DaZaoView, system: 'so_molongdazao', dot: RedPointId.dazao },
  ] as const
  /** The item for which the window is opened. Only the page with which it opens is given it, not those chosen later. */
  #itemId: string | undefined

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.RED_POINT_CHANGE, ({ id, isShow }) => {
      const tab = this.tab.node.children[this.pages.findIndex(({ dot }) => dot === id)]
      if (tab) mark(tab, 'news', isShow)
    })
  }

  override refresh(params?: unknown): void {
    const { itemId } = (typeof params === 'object' ? (params as { itemId?: string } | null) : null) ?? {}
    this.#itemId = itemId
    super.refresh(params)
    this.#itemId = undefined
    for (const { dot } of this.pages) RedPointManager.getInstance().checkRedPointById(dot)
  }

  protected override paramsOf(): unknown {
    return this.#itemId
  }
}

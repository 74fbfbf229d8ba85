import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the furnace (熔炉), with pages for making, decomposing, advancing and forging. */
export default class ComposePanel extends TabPanel {
  readonly pages = [
    { title: '合 成', view: PANEL_ID.ComposeView, dots: [RedPointId.hecheng] },
    { title: '分 解', view: PANEL_ID.DecomposeView },
    { title: '进 阶', view: PANEL_ID.JinJieView, system: 'so_zbjinjie', dots: [RedPointId.jinjie] },
    { title: '打 造', view: PANEL_ID.DaZaoView, system: 'so_molongdazao', dots: [RedPointId.dazao] },
  ]
  /** The item for which the window is opened. Only the page with which it opens is given it, not those chosen later. */
  #itemId: string | undefined

  override refresh(params?: unknown): void {
    const { itemId } = (typeof params === 'object' ? (params as { itemId?: string } | null) : null) ?? {}
    this.#itemId = itemId
    super.refresh(params)
    this.#itemId = undefined
  }

  protected override paramsOf(): unknown {
    return this.#itemId
  }
}

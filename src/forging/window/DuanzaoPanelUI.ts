import { Lang } from '../../config/Lang'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { leadsSomewhere } from '../../hud/systems/systemButtons'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import type { SlotParams } from '../levels/RaisingPage'

/** The window of forging (锻造), with a page for each way to raise equipment slots. */
export default class DuanzaoPanelUI extends TabPanel {
  readonly pages = [
    { title: Lang.zhuzao_title_1, view: PANEL_ID.QianghuaUI },
    { title: Lang.zhuzao_title_5, view: PANEL_ID.JuexingView, system: 'so_juexing' },
    { title: Lang.zhuzao_title_4, view: PANEL_ID.ShenzhuangUI, system: 'so_zhuzai' },
    { title: Lang.zhuzao_title_2, view: PANEL_ID.CuilianUI, system: 'so_cuilian' },
    { title: Lang.zhuzao_title_3, view: PANEL_ID.BaoShiView, system: 'so_baoshi' },
    { title: '炼宝', view: PANEL_ID.LianQiView, system: 'so_lianbao' },
  ]
  /** The red dots of the tabs. The HTML names what each one shows, so they need no further code. */
  readonly dots = this.tab.node.children.map(({ name }) => this.part(`tab/${name}`, RedPointComp))
  /** The slot that the next page chooses first. It is used only once. */
  tabIndex2: number | string = 0

  override refresh(params?: unknown): void {
    if (typeof params === 'object') this.tabIndex2 = (params as { tab2?: string } | null)?.tab2 ?? 0
    super.refresh(params)
  }

  protected override isOffered(page: TabPage): boolean {
    const system = page.system && SysOpenManager.getSystemById(page.system)
    return super.isOffered(page) && (!system || leadsSomewhere(system))
  }

  protected override paramsOf(): SlotParams {
    const selectIndex = this.tabIndex2
    this.tabIndex2 = 0
    return { selectIndex }
  }
}

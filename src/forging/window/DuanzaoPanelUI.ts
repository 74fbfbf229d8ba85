import { Lang } from '../../config/Lang'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { leadsSomewhere } from '../../hud/systems/systemButtons'
import { ItemIndex } from '../../items/things/ItemConst'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import type { SlotParams } from '../levels/RaisingPage'

interface Page extends TabPage {
  /** The container that the page is told to show. Only the page of gems needs it: each of the others has its own. */
  weidu: ItemIndex
}

/** Higher than all levels, since only the tables limit them. */
const maxLv = 9999

/** The window of forging (锻造), with a page for each way to raise equipment slots. */
export default class DuanzaoPanelUI extends TabPanel<Page> {
  readonly pages = [
    { title: Lang.zhuzao_title_1, view: PANEL_ID.QianghuaUI, weidu: ItemIndex.equip },
    {
      title: Lang.zhuzao_title_5,
      view: PANEL_ID.JuexingView,
      weidu: ItemIndex.shengqi,
      system: 'so_juexing',
    },
    {
      title: Lang.zhuzao_title_4,
      view: PANEL_ID.ShenzhuangUI,
      weidu: ItemIndex.equip,
      system: 'so_zhuzai',
    },
    {
      title: Lang.zhuzao_title_2,
      view: PANEL_ID.CuilianUI,
      weidu: ItemIndex.doulihudun,
      system: 'so_cuilian',
    },
    { title: Lang.zhuzao_title_3, view: PANEL_ID.BaoShiView, weidu: ItemIndex.equip, system: 'so_baoshi' },
    { title: '炼宝', view: PANEL_ID.LianQiView, weidu: ItemIndex.equip, system: 'so_lianbao' },
  ]
  readonly dots = this.tab.node.children.map(({ name }) => this.part(`tab/${name}`, RedPointComp))
  /** The slot that the next page chooses first. It is used only once. */
  tabIndex2: number | string = 0

  override refresh(params?: unknown): void {
    if (typeof params === 'object') this.tabIndex2 = (params as { tab2?: string } | null)?.tab2 ?? 0
    super.refresh(params)
  }

  protected override isOffered(page: Page): boolean {
    const system = page.system && SysOpenManager.getSystemById(page.system)
    return super.isOffered(page) && (!system || leadsSomewhere(system))
  }

  protected override paramsOf({ weidu }: Page): SlotParams {
    const selectIndex = this.tabIndex2
    this.tabIndex2 = 0
    return { weidu, maxLv, selectIndex }
  }
}

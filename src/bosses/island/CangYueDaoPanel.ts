import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import { hasWindow } from '../../ui/panels/windows'

type Index = string | number
/** What a link to this window opens. */
interface Target {
  /** The page, as links name it. */
  tab1?: Index
  /** The page, as townspeople name it who open the window. It counts if both are there. */
  par1?: Index
  /** The tab within that page. */
  tab2?: Index
}

/** The window of the island, the mountain of the holy beasts and the secret realm. */
export default class CangYueDaoPanel extends TabPanel {
  static override readonly className: string = 'CangYueDaoPanel'

  readonly pages = [
    { title: '海 岛', view: PANEL_ID.CangYueDaoView },
    { title: '圣 兽', view: PANEL_ID.ShengShouBossView, system: 'so_shengshoushan' },
    { title: 'BOSS秘境', view: PANEL_ID.MijingBossView, system: 'so_kuafumijing' },
  ]
  /** The tab within the next page that is shown. */
  #param: Index = 0

  override refresh(params?: Target | Index | null): void {
    this.offerTabs()
    const { tab1, par1, tab2 }: Target = typeof params === 'object' ? (params ?? {}) : { tab1: params ?? 0 }
    this.#param = tab2 ?? 0
    const index = Number(par1 ?? tab1 ?? 0) || 0
    // a link may open a page whose tab is still hidden
    const view = this.pages[index]?.view
    this.tab.selectIndex = view && hasWindow(view) ? index : this.tab.getFirstActiveIndex()
  }

  protected override isOffered({ view, system }: TabPage): boolean {
    return (
      (!view || hasWindow(view)) &&
      (!system || SysOpenManager.instance.isOpenById(system, { ignoresActivity: true }))
    )
  }
  protected override paramsOf(): { tab: Index } {
    const tab = this.#param
    this.#param = 0
    return { tab }
  }
}

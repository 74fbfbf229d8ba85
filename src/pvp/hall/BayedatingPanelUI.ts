import { ActiveManager } from '../../activities/state/ActiveManager'
import { Lang } from '../../config/Lang'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel, wantedTab } from '../../ui/panels/TabPanel'
import { hasWindow } from '../../ui/panels/windows'

interface Page extends TabPage {
  view: PANEL_ID
  system: string
}

/** The wars and contests that come at their hour, a page for each. */
export default class BayedatingPanel extends TabPanel<Page> {
  readonly pages: readonly Page[] = [
    { title: Lang.bayedating_title5, view: PANEL_ID.KuafuzhengbaView, system: 'so_kuafucheng' },
    {
      title: Lang.bayedating_title1,
      view: PANEL_ID.GongshaView,
      system: 'so_shachengjuezhan2',
      dots: [RedPointId.gongshaOpen, RedPointId.gongshaRenMing],
    },
    {
      title: Lang.bayedating_title2,
      view: PANEL_ID.LiudaolunhuiView,
      system: 'so_liudaolunhui',
      dots: [RedPointId.liudaoOpen],
    },
    {
      title: Lang.bayedating_title3,
      view: PANEL_ID.LingtuzhengduoView,
      system: 'so_lingtuzhengduo',
      dots: [RedPointId.lingtuOpen],
    },
    {
      title: Lang.bayedating_title4,
      view: PANEL_ID.DuoqizhanView,
      system: 'so_duoqizhan',
      dots: [RedPointId.duoqizhan],
    },
    { title: Lang.bayedating_title6, view: PANEL_ID.KuaFuGongshaView, system: 'so_kuafushacheng' },
  ]

  /** The sieges make room for each other. */
  protected override isOffered({ view, system }: Page): boolean {
    return hasWindow(view) && ActiveManager.instance.checkSysOpenExt(system)
  }

  override refresh(params?: unknown): void {
    // a link leads to a page only when its own rule lets one in
    const { system } = this.pages[wantedTab(params)] ?? {}
    const isOpen =
      system !== undefined && SysOpenManager.instance.isOpenById(system, { ignoresActivity: true })
    super.refresh(isOpen ? params : undefined)
  }
}

import { ActiveManager } from '../../activities/state/ActiveManager'
import { Lang } from '../../config/Lang'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { requestedTab, type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import { hasWindow } from '../../ui/panels/windows'

interface Page extends TabPage {
  view: PANEL_ID
  system: string
}

/** The hall of events (霸业大厅): a page for each war and contest that is held at set hours. */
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

  /** `checkSysOpenExt` offers only one of the two sieges at a time. */
  protected override isOffered({ view, system }: Page): boolean {
    return hasWindow(view) && ActiveManager.instance.checkSysOpenExt(system)
  }

  override refresh(params?: unknown): void {
    // a link opens a page only if its system is open
    const { system } = this.pages[requestedTab(params)] ?? {}
    const isOpen =
      system !== undefined && SysOpenManager.instance.isOpenById(system, { ignoresActivity: true })
    super.refresh(isOpen ? params : undefined)
  }
}

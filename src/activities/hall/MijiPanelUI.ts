import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'

/** The daily hall: the guide, the daily goals, today's games and automatic hunting. */
export default class MijiPanel extends TabPanel {
  readonly pages = [
    { system: 'so_miji', title: '秘 籍', view: PANEL_ID.MijiView, dots: [RedPointId.miji] },
    { system: 'so_mubiao', title: '目 标', view: PANEL_ID.MubiaoView, dots: [RedPointId.huoyuedu] },
    { system: 'so_huodong', title: '活 动', view: PANEL_ID.HuodongView },
    { system: 'so_AIguaji', title: '云挂机', view: PANEL_ID.AutoHangUpView, dots: [RedPointId.guaji] },
  ]

  /** The first page with something to claim, otherwise that of the games. */
  protected override firstTab(): number {
    const firstWithNews = this.pages.findIndex((_, i) => this.hasNews(i))
    return firstWithNews >= 0
      ? firstWithNews
      : this.pages.findIndex(({ view }) => view === PANEL_ID.HuodongView)
  }
  /** Also closes the window that the page of automatic hunting opens next to this one. */
  override preClose(): void {
    UIManager.instance?.closePanel(PANEL_ID.AutoMapSetPanel)
  }
}

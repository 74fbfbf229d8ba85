import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'

/** The hall of what the day has to offer. */
export default class MijiPanel extends TabPanel {
  readonly pages = [
    { system: 'so_miji', title: '秘 籍', view: PANEL_ID.MijiView },
    { system: 'so_mubiao', title: '目 标', view: PANEL_ID.MubiaoView },
    { system: 'so_huodong', title: '活 动', view: PANEL_ID.HuodongView },
    { system: 'so_AIguaji', title: '云挂机', view: PANEL_ID.AutoHangUpView },
  ]

  override refresh(params?: unknown): void {
    super.refresh(params)
    RedPointManager.getInstance().checkRedPointById(RedPointId.huoyuedu)
  }
  protected override paramsOf(): number {
    return 1
  }
  override preClose(): void {
    UIManager.instance?.closePanel(PANEL_ID.AutoMapSetPanel)
  }
}

import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The code in `ErrorCfg` for "not open yet". */
const NOT_OPEN = 26

/** The window of the bosses of Pangu (盘古), who live on cross-server maps. */
export default class PanGuBossPanel extends TabPanel {
  static override readonly className: string = 'PanGuBossPanel'

  readonly pages = [{ title: '盘 古', view: PANEL_ID.PanGuBossView }]
  #param: unknown

  override refresh(params?: unknown): void {
    this.offerTabs()
    this.#param = params
    const tab = typeof params === 'string' ? params : (params as { tab?: unknown } | null)?.tab
    // there is only one page, with the number 0
    if (Number(tab ?? 0) !== 0) MsgManager.showErrorByCode(NOT_OPEN)
    this.tab.open(0)
  }
  protected override paramsOf(): unknown {
    const param = this.#param
    this.#param = undefined
    return param
  }
}

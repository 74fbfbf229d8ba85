import { RewardPage } from '../../activities/pages/RewardPage'
import type { Progress } from '../../activities/pages/RewardRow'
import { COLOR_CONST } from '../../config/enums'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

/** The page of an activity that rewards defeated bosses, with a button to the boss finder. */
export default class TiaoZhanBossView extends RewardPage {
  static override readonly className: string = 'TiaoZhanBossView'

  readonly btnToBoss = this.button('btnToBoss', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.JzBossPanel),
  )

  protected override progressOf(target: number, count: number): Progress {
    return { count, target, color: count ? COLOR_CONST.GREEN : COLOR_CONST.RED, ink: '#fff4e4' }
  }
}

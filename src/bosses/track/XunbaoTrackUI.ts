import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { TrackPanel } from './TrackPanel'

/** The panel on the map of the treasure hunt (荒野寻宝), with a button that shows what its chests contain today. */
export default class XunbaoTrack extends TrackPanel {
  static override readonly className: string = 'XunbaoTrack'

  readonly btn_reward = this.button('btn_reward', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.XunbaoReward, { name: 'xunbao' }),
  )

  override onLoad(): void {
    super.onLoad()
    this.title.text = '荒野寻宝'
  }
  override onDestroy(): void {
    super.onDestroy()
    UIManager.instance?.closePanel(PANEL_ID.XunbaoReward)
  }
}

import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { TrackPanel } from './TrackPanel'

/** On the map of the treasure hunt: what one can find there today. */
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

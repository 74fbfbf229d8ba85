import { RewardPage } from '../../activities/pages/RewardPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { FIRE_MAP_ID } from '../../config/constants'
import { MsgManager } from '../../ui/notices/MsgManager'
import { MapManager } from '../../world/map/MapManager'

/** The activity during which the bonfire burns. */
const BONFIRE = 'hd_huoba'

/** The page of the activity that rewards feeding the bonfire, with the way there. */
export default class FireHuodongView extends RewardPage {
  static override readonly className: string = 'FireHuodongView'

  readonly btnGo = this.button('btnGo', () => {
    if (!ActiveManager.instance.activeIsOpen(BONFIRE)) return MsgManager.showError('e_hdkf1')
    MapManager.getInstance().enterMap(FIRE_MAP_ID)
  })
}

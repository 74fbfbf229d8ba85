// The primal spirit (元神), divine might (神威) and the battle shield (战盾), whose windows people in the city open.

import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { growing, stepFrom } from '../growth/growing'
import { battleShield, divineMight, primalSpirit } from './tracks'

const bus = EventUtils.instance

export default feature({
  parts: [
    growing(primalSpirit, {
      dot: 'yuanshen',
      stepped(oldLevel) {
        // some systems open at a level of the primal spirit
        SysOpenManager.instance.triggerByYsLevel()
        bus.emit(EventType.YUANSHEN_UPGRADE, stepFrom(oldLevel))
      },
    }),
    growing(divineMight, {
      dot: 'shenwei',
      stepped() {
        // shows the new title over the player's head
        GameAPI.self?.updateAttValue(ATT.net_fenghao_lv)
        bus.emit(EventType.FENGHAO_UPGRADE)
      },
    }),
    growing(battleShield, {
      dot: 'zhanDun',
      // unlike its system, `so_xuanbing`, its hint is named after the shield
      hint: 'so_zhandun',
      stepped: oldLevel => bus.emit(EventType.ZHANDUN_UPGRADE, stepFrom(oldLevel)),
    }),
  ],
})

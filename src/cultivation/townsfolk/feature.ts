// What townspeople help to grow: the primal spirit.
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { growing } from '../growth/growing'
import { primalSpirit } from './tracks'

export default feature({
  parts: [
    growing(primalSpirit, {
      dot: 'yuanshen',
      stepped(oldlv) {
        SysOpenManager.instance.triggerByYsLevel()
        EventUtils.instance.emit('YUANSHEN_UPGRADE', { oldlv, oldexp: 0 })
      },
    }),
  ],
})

// The soul of a dragon, which wakes form by form.
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { growing, levelOf } from '../growth/growing'
import { dragonSoul } from './tracks'

export default feature({
  parts: [
    growing(dragonSoul, {
      dot: 'LongHun',
      stepped(oldlv) {
        if (GameAPI.selfData) GameAPI.selfData.longhunstar = levelOf(dragonSoul)
        EventUtils.instance.emit(EventType.LONGHUN_UPGRADE, { oldlv, oldexp: 0 })
      },
    }),
  ],
})

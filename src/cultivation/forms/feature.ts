// Three things that take a new form every few levels: mystic blade (玄兵), dragon soul (龙魂) and jade seal (玉玺).
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { growing, levelOf } from '../growth/growing'
import { dragonSoul, jadeSeal, mysticBlade } from './tracks'

const bus = EventUtils.instance

export default feature({
  parts: [
    growing(dragonSoul, {
      dot: 'LongHun',
      stepped(oldlv) {
        GameAPI.me.longhunstar = levelOf(dragonSoul)
        bus.emit(EventType.LONGHUN_UPGRADE, { oldlv, oldexp: 0 })
      },
    }),
    growing(mysticBlade, {
      dot: 'xuanBing',
      stepped: oldlv => bus.emit(EventType.XUANBING_UPGRADE, { oldlv, oldexp: 0 }),
    }),
    growing(jadeSeal, {
      dot: 'yuXi',
      stepped: oldlv => bus.emit(EventType.YUXI_UPGRADE, { oldlv, oldexp: 0 }),
    }),
  ],
})

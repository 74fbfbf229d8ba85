// Three things that take a new form every few levels: mystic blade (玄兵), dragon soul (龙魂) and jade seal (玉玺).
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { growing, levelOf, stepFrom } from '../growth/growing'
import { dragonSoul, jadeSeal, mysticBlade } from './tracks'

const bus = EventUtils.instance

export default feature({
  parts: [
    growing(dragonSoul, {
      dot: 'LongHun',
      stepped(oldLevel) {
        // the player's record has the level a second time, besides the attribute
        GameAPI.me.longhunstar = levelOf(dragonSoul)
        bus.emit(EventType.LONGHUN_UPGRADE, stepFrom(oldLevel))
      },
    }),
    growing(mysticBlade, {
      dot: 'xuanBing',
      stepped: oldLevel => bus.emit(EventType.XUANBING_UPGRADE, stepFrom(oldLevel)),
    }),
    growing(jadeSeal, {
      dot: 'yuXi',
      stepped: oldLevel => bus.emit(EventType.YUXI_UPGRADE, stepFrom(oldLevel)),
    }),
  ],
})

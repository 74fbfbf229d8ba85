// The mirrors (神魔宝鉴), which hold old treasures, and the treasury where the player draws items for them.
import type { Level } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { dotOf } from '../growth/growing'
import { checkBaoJianCanUpById, checkSMBaoKuJackPot, checkSMBaoKuTiQu } from './mirrors'
import { mirror } from './track'

declare module '../../core/events' {
  interface Events {
    /** A mirror has a new level. */
    BAOJIAN_LEVEL_CHANGE: [message: Level]
  }
}

export default feature({
  // `growing` can't handle this answer, which names the mirror by its id and not by a number
  messages: {
    [ProtoId.S_340](message) {
      GameAPI.me.updateBaoJianInfo(message)
      EventUtils.instance.emit(EventType.BAOJIAN_LEVEL_CHANGE, message)
      EventUtils.instance.emit('TRACK_STEP', mirror, message.id)
    },
  },
  redDots: {
    shenmobaojian: dotOf(mirror, {
      isDue: () => rows('BaoJianTypeCfg').some(({ id }) => checkBaoJianCanUpById(id)),
    }),
    shenmobaojianBag: {
      system: mirror.system,
      isDue: () => checkSMBaoKuJackPot() || checkSMBaoKuTiQu(),
      bag: true,
    },
  },
})

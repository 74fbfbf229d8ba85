// Mirrors that hold old treasures, and the treasury where one finds pieces of them.
import type { IntStrMsg } from '../../../protocol/codec'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { rows } from '../../core/rowQueries'
import { checkBaoJianCanUpById, checkSMBaoKuJackPot, checkSMBaoKuTiQu } from './mirrors'
import { mirror } from './track'

declare module '../../core/events' {
  interface Events {
    /** A mirror, and its new level. */
    BAOJIAN_LEVEL_CHANGE: [message: IntStrMsg]
  }
}

export default feature({
  events: {
    [EventType.BAOJIAN_LEVEL_CHANGE]: ({ strValue: id }) =>
      EventUtils.instance.emit('TRACK_STEP', mirror, id),
  },
  redDots: {
    shenmobaojian: {
      system: mirror.system,
      hint: mirror.system,
      isDue: () => rows('BaoJianTypeCfg').some(({ id }) => checkBaoJianCanUpById(id)),
      bag: true,
      events: [EventType.BAOJIAN_LEVEL_CHANGE],
    },
    shenmobaojianBag: {
      system: mirror.system,
      isDue: () => checkSMBaoKuJackPot() || checkSMBaoKuTiQu(),
      bag: true,
    },
  },
})

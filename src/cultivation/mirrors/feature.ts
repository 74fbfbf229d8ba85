// The mirrors (神魔宝鉴), which hold old treasures, and the treasury where the player draws items for them.
import type { Level } from '../../../protocol/codec'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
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
  // `growing` doesn't handle the answer to a step: a feature of the forging room does, and only emits this event. But
  // `GrowthBox` and the red dot wait for `TRACK_STEP`.
  events: {
    [EventType.BAOJIAN_LEVEL_CHANGE]: ({ id }) => EventUtils.instance.emit('TRACK_STEP', mirror, id),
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

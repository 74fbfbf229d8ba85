// The seven stars of the dipper, which grow one after the other, and the things that belong to them.
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import type { Item } from '../../items/things/stock'
import { growing } from '../growth/growing'
import { casting } from './casting'
import { openTypes } from './queries'
import { constellations } from './track'

declare module '../../core/events' {
  interface Events {
    /** Something was cast anew, and waits to be kept. */
    STAR_CAST: []
    /** What is to go into something that is cast anew. */
    XINGXIU_ADD_EQUIP: [item: Item]
  }
}

export default feature({
  parts: [growing(constellations, { dot: 'xingxiu', branches: openTypes })],
  messages: {
    [ProtoId.S_894](result) {
      casting.take(result)
      EventUtils.instance.emit('STAR_CAST')
    },
  },
})

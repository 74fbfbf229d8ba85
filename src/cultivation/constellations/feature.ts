// The seven constellations (星宿), raised one after the other, and their gear.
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
    /** The server has sent the undecided result of recasting a piece, or that there is none. */
    STAR_CAST: []
    /** The player has chosen the material for recasting. */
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

// Divine authority (神权): ten regalia for each of the realms of heaven, earth and men.
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { rows } from '../../core/rowQueries'
import { growing } from '../growth/growing'
import { authority, PLACES } from './track'

declare module '../../core/events' {
  interface Events {
    /** A regalia was unlocked ("level") or raised ("star"). */
    SHENQUAN_CHANGE: [change: { type: 'level' | 'star' }]
  }
}

export default feature({
  parts: [
    growing(authority, {
      dot: 'shenQuan',
      branches: () => Array.from({ length: rows('ShenQuanListCfg').length * PLACES }, (_, place) => place),
      stepped: levelBefore =>
        EventUtils.instance.emit(EventType.SHENQUAN_CHANGE, { type: levelBefore ? 'star' : 'level' }),
    }),
  ],
})

import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { holdOffer, showNext2UseItemOrEquip } from './offers'

export default feature({
  // a window that kept an offer waiting may have closed
  events: { [EventType.OPEN_UI]: holdOffer, [EventType.CLOSE_UI]: () => void showNext2UseItemOrEquip() },
})

import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { showNext2UseItemOrEquip } from './offers'

export default feature({
  // a window that kept an offer waiting may have closed
  events: { [EventType.CLOSE_UI]: () => void showNext2UseItemOrEquip() },
})

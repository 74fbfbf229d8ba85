// The buttons of activities on the main screen, with what stands under them.
import { feature } from '../../core/feature'
import { firstRecharge } from './firstRecharge'

export default feature({
  events: { EVENT_FIRSTRECHARGE_TIME: firstRecharge.start },
  ended: firstRecharge.forget,
})

// The buttons of activities on the main screen. This file only handles the offer for the first recharge;
// the buttons are in `ActivityBtn.ts`.
import { feature } from '../../core/feature'
import { firstRecharge } from './firstRecharge'

export default feature({
  events: { EVENT_FIRSTRECHARGE_TIME: firstRecharge.start },
  ended: firstRecharge.forget,
})

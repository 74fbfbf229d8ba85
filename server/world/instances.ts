// Copies of maps are open for some players alone, and close once nobody has been there for a while.

import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { copyFor, isByCall, tendCopies } from './copies'

export default feature({
  admits(player, { map }) {
    if (isByCall(map) && !copyFor(player, map)) throw new Refusal('e_map')
    return undefined
  },
  everySecond: tendCopies,
})

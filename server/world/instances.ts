// Admits players to copies of maps that are open to certain players only, and closes abandoned copies.

import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { copyFor, needsCopy, tendCopies } from './copies'

export default feature({
  admits(player, { map }) {
    if (needsCopy(map) && !copyFor(player, map)) throw new Refusal('e_map')
    return undefined
  },
  everySecond: tendCopies,
})

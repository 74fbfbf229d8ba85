// The primal spirit, ring by ring.
import { primalSpirit } from '../../src/cultivation/townsfolk/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** The ring that its primal spirit has reached. */
    primalSpirit?: number
  }
}

export default feature({
  parts: [ladder({ track: primalSpirit, field: 'primalSpirit', goal: ({ lv }) => lv })],
})

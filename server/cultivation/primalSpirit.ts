// The primal spirit (元神), raised ring by ring.
import { primalSpirit } from '../../src/cultivation/townsfolk/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** The highest ring of the primal spirit. */
    primalSpirit?: number
  }
}

export default feature({
  parts: [ladder({ track: primalSpirit, field: 'primalSpirit', goal: ({ lv }) => lv })],
})

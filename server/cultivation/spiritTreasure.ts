// The spirit treasure (灵宝), raised star by star.
import { spiritTreasure } from '../../src/cultivation/reincarnation/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** Stars of the spirit treasure. */
    spiritTreasure?: number
  }
}

export default feature({
  parts: [ladder({ track: spiritTreasure, field: 'spiritTreasure' })],
  looks: ({ role }) => ({ lingBaoLevel: role.spiritTreasure ?? 0 }),
})

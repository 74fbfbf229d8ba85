import { spiritTreasure } from '../../src/cultivation/reincarnation/tracks'
import { feature } from '../feature'
import { ladder } from '../ladder'

declare module '../Role' {
  interface Role {
    /** Stars of its treasure. */
    spiritTreasure?: number
  }
}

export default feature({
  parts: [ladder({ track: spiritTreasure, field: 'spiritTreasure' })],
  looks: ({ role }) => ({ lingBaoLevel: role.spiritTreasure ?? 0 }),
})

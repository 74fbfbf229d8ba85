import { dragonSoul } from '../../src/cultivation/dragonsoul/tracks'
import { feature } from '../feature'
import { ladder } from '../ladder'

declare module '../Role' {
  interface Role {
    /** Levels of the dragon's soul. */
    dragonSoul?: number
  }
}

export default feature({
  parts: [ladder({ track: dragonSoul, field: 'dragonSoul', goal: ({ intValue }) => intValue })],
})

import { divineMight } from '../../src/cultivation/townsfolk/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** What the city calls it, by its level. */
    divineMight?: number
  }
}

export default feature({ parts: [ladder({ track: divineMight, field: 'divineMight' })] })

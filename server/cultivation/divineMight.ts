import { divineMight } from '../../src/cultivation/townsfolk/tracks'
import { feature } from '../feature'
import { ladder } from '../ladder'

declare module '../Role' {
  interface Role {
    /** What the city calls it, by its level. */
    divineMight?: number
  }
}

export default feature({ parts: [ladder({ track: divineMight, field: 'divineMight' })] })

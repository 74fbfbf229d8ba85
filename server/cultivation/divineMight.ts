// Divine might (神威), raised level by level.
import { divineMight } from '../../src/cultivation/townsfolk/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** The level of divine might, which gives the player a title over his head. */
    divineMight?: number
  }
}

export default feature({ parts: [ladder({ track: divineMight, field: 'divineMight' })] })

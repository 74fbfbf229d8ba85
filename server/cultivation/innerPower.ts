// Inner power (内功), raised level by level.
import { innerPower } from '../../src/cultivation/reincarnation/tracks'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    innerPower?: number
  }
}

export default feature({ parts: [ladder({ track: innerPower, field: 'innerPower' })] })

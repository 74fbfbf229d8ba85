import { innerPower } from '../../src/cultivation/reincarnation/tracks'
import { feature } from '../feature'
import { ladder } from '../ladder'

declare module '../Role' {
  interface Role {
    innerPower?: number
  }
}

export default feature({ parts: [ladder({ track: innerPower, field: 'innerPower' })] })

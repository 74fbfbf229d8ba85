// Reincarnation.
import { feature } from '../../core/feature'
import { growing } from '../growth/growing'
import { reincarnation } from './tracks'

export default feature({
  parts: [growing(reincarnation, { dot: 'zhuansheng' })],
})

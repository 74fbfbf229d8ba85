// The holy beasts.
import { feature } from '../../core/feature'
import { growing } from '../growth/growing'
import { holyBeast } from './track'

export default feature({ parts: [growing(holyBeast, { dot: 'shengshou' })] })

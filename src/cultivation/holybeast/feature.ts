// The holy beasts (圣兽), raised star by star.
import { feature } from '../../core/feature'
import { growing } from '../growth/growing'
import { holyBeast } from './track'

export default feature({ parts: [growing(holyBeast, { dot: 'shengshou' })] })

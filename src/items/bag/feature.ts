import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { storageView } from '../../needs/storageView'
import { movesByTap } from './itemMenus'

export default feature({
  fills: [fill(storageView, { toggleQuick: movesByTap })],
})

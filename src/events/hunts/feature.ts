// The treasure hunts. This file only resets the player's options when he leaves the world.
import { feature } from '../../core/feature'
import { resetHuntOptions } from './huntOptions'

export default feature({ ended: resetHuntOptions })

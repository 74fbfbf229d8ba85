// The treasure hunts. This file only resets the player's options when he leaves the world.
import { feature } from '../../core/feature'
import { resetHuntOptions } from './hunting'

export default feature({ ended: resetHuntOptions })

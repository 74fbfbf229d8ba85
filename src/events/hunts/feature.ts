// Treasure hunts: the box, the treasure and their warehouse.
import { feature } from '../../core/feature'
import { forgetWishes } from './hunting'

export default feature({ ended: forgetWishes })

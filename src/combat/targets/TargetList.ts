import { NearTargets } from './NearTargets'

/** The desktop's list of those whom one can attack. */
export default class TargetList extends NearTargets {
  static override readonly className: string = 'TargetList'
}

import { NearTargets } from './NearTargets'

/** The desktop's list of possible targets. */
export default class TargetList extends NearTargets {
  static override readonly className: string = 'TargetList'
}

import { View } from '../../engine/page/View'
import { AwardRow } from './AwardRow'

/** A list of rewards of the sky tower, each with its layers. */
export default class AwardList extends View {
  readonly rows = this.list('list', AwardRow)
}

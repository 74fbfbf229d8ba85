import { View } from '../../engine/page/View'
import { AwardRow } from './AwardRow'

/** The rewards of the tower, each with its layers. */
export default class AwardList extends View {
  readonly rows = this.list('list', AwardRow)
}

import { ScrollingName } from './ScrollingName'

/** A name on a tracker, in a node "LabelHScroll". */
export class LabelScrollComp extends ScrollingName {
  static override readonly className: string = 'LabelScrollComp'
}

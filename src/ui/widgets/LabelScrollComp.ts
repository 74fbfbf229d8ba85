import { ScrollingName } from './ScrollingName'

/** The name on a tracker, on a node "LabelHScroll". */
export class LabelScrollComp extends ScrollingName {
  static override readonly className: string = 'LabelScrollComp'
}

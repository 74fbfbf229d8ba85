import { ScrollingName } from './ScrollingName'

/** A name on a tracker, in a node "LabelHScroll". It differs from `TextHScrollComp` only by its name. */
export class LabelScrollComp extends ScrollingName {
  static override readonly className: string = 'LabelScrollComp'
}

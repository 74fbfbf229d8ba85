import { ScrollingName } from './ScrollingName'

/** A name in a row of a list. It differs from `LabelScrollComp` only by its name. */
export class TextHScrollComp extends ScrollingName {
  static override readonly className: string = 'TextHScrollComp'
}

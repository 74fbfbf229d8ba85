import { ScrollingName } from './ScrollingName'

/** A name in a row of a list. */
export class TextHScrollComp extends ScrollingName {
  static override readonly className: string = 'TextHScrollComp'
}

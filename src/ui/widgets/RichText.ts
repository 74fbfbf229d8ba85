import { RichTextComp } from './RichTextComp'

/** The text of the main screen's chat box: a `RichTextComp` with a class name of its own. */
export default class RichText extends RichTextComp {
  static override readonly className: string = 'RichText'
}

import { RichTextComp } from './RichTextComp'

/** The text of the main screen's chat box. */
export default class RichText extends RichTextComp {
  static override readonly className: string = 'RichText'
}

import { RichTextComp } from './RichTextComp'

/** The text of announcements at the top of the screen: a `RichTextComp` with a class name of its own. */
export default class RichText2 extends RichTextComp {
  static override readonly className: string = 'RichText2'
}

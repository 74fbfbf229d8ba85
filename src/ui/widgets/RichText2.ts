import { RichTextComp } from './RichTextComp'

/** The label of the top said-line. */
export default class RichText2 extends RichTextComp {
  static override readonly className: string = 'RichText2'
}

export { RichText2 }

import { widget } from '../../../engine/page/View'
import { RichTextComp } from '../../RichTextComp'
import { TextScaleComp } from '../../TextScaleComp'

/** The pooled label, whose text may be outlined too. */
export default class PooledRichText extends RichTextComp {
  readonly outlined = widget(this.node, TextScaleComp)
}

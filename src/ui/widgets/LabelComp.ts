import type { Pooled } from '../../core/PoolManager'
import { Label } from '../../engine/page/Label'
import { widget } from '../../engine/page/View'
import { Tween } from '../../engine/tween'
import { ComponentBase } from '../panels/UIBase'

/** A pooled label for short floating texts. */
export default class LabelComp extends ComponentBase implements Pooled {
  static override readonly className: string = 'LabelComp'

  readonly txt = widget(this.node, Label)

  unuse(): void {
    Tween.stopAllByTarget(this.node)
    this.txt.text = ''
  }
}

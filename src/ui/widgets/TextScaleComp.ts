import { HtmlUtils } from '../../core/HtmlUtils'
import { RichLabel } from '../../engine/page/RichLabel'
import { widget } from '../../engine/page/View'
import { ComponentBase } from '../panels/UIBase'

/** Rich text with the usual outline of the game's texts. */
export class TextScaleComp extends ComponentBase {
  static override readonly className: string = 'TextScaleComp'

  enableNotOutLine = this.node.settings.enableNotOutLine !== undefined
  /** Has no effect: texts are never scaled here. */
  disEnableScale = false
  readonly #label = widget(this.node, RichLabel)
  #string = ''

  get string(): string {
    return this.#string
  }
  set string(text: string) {
    this.#string = text
    this.#label.text = this.enableNotOutLine ? text : HtmlUtils.addOutline(text)
  }
}

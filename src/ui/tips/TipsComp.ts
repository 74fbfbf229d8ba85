import { ComponentBase } from '../panels/UIBase'
import { TIPS_TYPE, TipsManager } from './TipsManager'

/**
 * Adds a tip to its node: `this.part('icon', TipsComp).setData({ id: 20001 }, TIPS_TYPE.ITEM_TIPS)`. The HTML may set
 * the type (`data-type="2"`), and a text that is shown until other data is set (`data-default-text`).
 */
export class TipsComp extends ComponentBase {
  static override readonly className: string = 'TipsComp'

  type: TIPS_TYPE = Number(this.node.settings.type ?? TIPS_TYPE.NORMAL_TIPS)
  defaultText = this.node.settings.defaultText ?? ''
  #isSet = false

  override onLoad(): void {
    if (this.defaultText && !this.#isSet) TipsManager.registerTips(this.node, this.defaultText)
  }

  /** Sets what the tip shows: a text, `NormalTipsData`, or the record that the view of its type needs. */
  setData(data: unknown, type = this.type): void {
    this.#isSet = true
    TipsManager.registerTips(this.node, data, type)
  }
  unRegisterTips(): void {
    TipsManager.unRegisterTips(this.node)
  }
}

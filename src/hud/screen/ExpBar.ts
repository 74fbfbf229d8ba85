import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { ComponentBase } from '../../ui/panels/UIBase'
import { addValueTip } from './buttonTips'

/** The bar with the progress to the next level. */
export default class ExpBar extends ComponentBase {
  static override readonly className: string = 'ExpBar'

  readonly bar = this.progress('bar')
  readonly txtExp = this.label('txtExp')

  override onLoad(): void {
    super.onLoad()
    addValueTip(this.child('bar'), 'exp')
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_exp in changes || ATT.net_level in changes) this.refresh()
    })
    this.refresh()
  }

  /** Updates the bar. At the last level it is full. */
  refresh(): void {
    const needed = DataManager.getData('LevelCfg', GameAPI.me.level + 1)?.exp
    const share = needed ? GameAPI.numberOf(ATT.attr_exp) / needed : 1
    this.bar.value = share
    this.txtExp.text = needed ? `${(share * 100).toFixed(2)}%` : ''
  }
}

import { ShortcutBtnType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { Row } from '../../engine/page/View'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import type { Summons } from '../summons/feature'
import { callText, goTo } from './FamilyZhaojiPanelUI'

class SummonsRow extends Row<Summons> {
  readonly txtLv = this.label('txtLv')
  readonly txtCall = this.rich('txtCall')
  readonly timer = this.part('txtTime', TimerComp)
  readonly btnGo = this.button('btnGo', () => goTo(this.data))

  show(call: Summons): void {
    this.txtLv.text = `${call.lv}级`
    this.txtCall.text = callText(call)
    this.timer.init({ endText: '00:00:00' })
    this.timer.countTo(call.endtime)
  }
}

/** The window with all calls for help that haven't expired. */
export default class FamilyZhaojiListPanel extends UIPanel {
  readonly rows = this.list('list', SummonsRow)
  readonly btnClear = this.button('btnClear', () => this.#clear())

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.UPDATE_FAMILYZJL, () => this.draw())
  }
  override draw(): void {
    this.rows.data = [...GameAPI.me.family_zhaoji_msglist]
  }
  #clear(): void {
    GameAPI.me.family_zhaoji_msglist = []
    UIManager.instance?.removeTipsShortcutBtn(ShortcutBtnType.FamilyZjl)
    this.closeSelf()
  }
}

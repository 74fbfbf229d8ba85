import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { EventUtils } from '../../../core/EventUtils'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { UIBase } from '../../../ui/panels/UIBase'
import { SkillManager } from '../SkillManager'
import { type SkillTip, type TipRequest, tipOf } from './skillTip'

/** The tip that describes a skill of the player's job. */
export default class SkillTips extends UIBase {
  static override readonly className: string = 'SkillTips'
  protected readonly panelId: PANEL_ID = PANEL_ID.SkillTips

  readonly icon = this.sprite('icon')
  readonly txtName = this.label('txtName')
  readonly txtLv = this.label('txtLv')
  readonly txtType = this.label('txtType')
  readonly txtCd = this.label('txtCd')
  readonly txtDesc = this.rich('txtDesc')

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.node.running && !touch.isOn(this.node))
        EventUtils.instance.emit(EventType.CLOSE_TIPS, this.panelId)
    })
  }

  protected makeTip(): SkillTip | undefined {
    return tipOf((this.dataSource ?? {}) as TipRequest)
  }

  override updateByDataSource(): void {
    const tip = this.makeTip()
    if (!tip) return
    void this.icon.load(SkillManager.getSkillIcon(tip.icon, 'big'))
    this.txtName.text = tip.name
    this.txtLv.text = tip.level
    this.txtType.text = tip.type
    this.txtCd.text = tip.cooldown
    this.txtDesc.text = tip.text
  }
}

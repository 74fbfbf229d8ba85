import { DataManager } from '../../config/DataManager'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { countdownOf } from './BuffComp'
import { type BuffRecord, PERMANENT } from './BuffManager'

/** The tip that describes a buff and shows its remaining time. */
export default class BuffTips extends UIBase {
  static override readonly className: string = 'BuffTips'

  readonly txtRich = this.rich('txtRich')
  readonly caption = this.label('txtTime')
  readonly txtTime = this.part('txtTime', TimerComp)

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => {
      if (this.node.running && !touch.isOn(this.node))
        EventUtils.instance.emit(EventType.CLOSE_TIPS, PANEL_ID.BuffTips)
    })
  }

  override updateByDataSource(): void {
    const buff = this.dataSource as BuffRecord | null
    if (!buff) return
    const words = DataManager.getData('BuffWordsCfg', buff.model.id)
    this.txtRich.text = `${words?.name ?? ''}<br/>${words?.desc2 ?? ''}`
    this.txtTime.clear()
    const time = countdownOf(buff)
    const isPermanent = buff.buffEnd - ServerTimeUtils.clientTime > PERMANENT
    this.txtTime.node.active = time !== null || isPermanent
    if (isPermanent) this.caption.text = '剩余时间：永久'
    if (!time) return
    this.txtTime.init({
      text: '剩余时间：{0}',
      display: TimeDisplay.DISPLAY_D_OR_H,
      onEnd: () => {
        this.txtTime.node.active = false
      },
    })
    this.txtTime.countDown(time.left)
  }
}

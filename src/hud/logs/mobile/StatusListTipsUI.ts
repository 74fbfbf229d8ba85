import { countdownOf } from '../../../combat/buffs/BuffComp'
import { type BuffRecord, PERMANENT } from '../../../combat/buffs/BuffManager'
import { SkillManager } from '../../../combat/skills/SkillManager'
import { DataManager } from '../../../config/DataManager'
import { COLOR_CONST } from '../../../config/enums'
import { TimeDisplay } from '../../../core/DateUtils'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { GameAPI } from '../../../core/GameAPI'
import { HtmlUtils } from '../../../core/HtmlUtils'
import { ServerTimeUtils } from '../../../core/ServerTimeUtils'
import { TimeManager } from '../../../core/TimeManager'
import { Row } from '../../../engine/page/View'
import { BoxPanel } from '../../../ui/panels/BoxPanel'
import { TimerComp } from '../../../ui/widgets/TimerComp'
import { shownBuffs } from '../shownBuffs'

/** A state of the player, with its remaining time. */
class StateRow extends Row<BuffRecord> {
  readonly img_icon = this.sprite('img_icon')
  readonly txt_name = this.label('txt_name')
  readonly caption = this.label('txt_time')
  readonly txt_time = this.part('txt_time', TimerComp)
  readonly item = this.rich('item')

  show(buff: BuffRecord): void {
    const { id, icon = '' } = buff.model
    const words = DataManager.getData('BuffWordsCfg', id)
    void this.img_icon.load(SkillManager.getSkillIcon(icon, 'big'))
    this.txt_name.text = words?.name ?? '找不到配置名称'
    const text = HtmlUtils.setColor(words?.desc2 ?? '找不到配置描述', COLOR_CONST.DEFAULT_MAIN)
    this.item.text = HtmlUtils.addOutline(text)
    this.#showTime(buff)
  }

  #showTime(buff: BuffRecord): void {
    const isPermanent = buff.buffEnd - ServerTimeUtils.clientTime > PERMANENT
    const time = countdownOf(buff)
    this.txt_time.clear()
    this.caption.text = isPermanent ? '永久' : ''
    this.caption.node.active = isPermanent || time !== null
    if (!time) return
    this.txt_time.init({
      display: TimeDisplay.DISPLAY_D_OR_H,
      onEnd: () => {
        this.caption.text = ''
        this.caption.node.active = false
      },
    })
    this.txt_time.countDown(time.left)
  }
}

/** Seconds for which the window says that there are no states. */
const EMPTY = 3

/** The window with the player's states, their effects and remaining times. It closes after a tap, or if it is empty. */
export default class StatusListTips extends BoxPanel {
  readonly listBuff = this.list('listBuff', StateRow)
  readonly txt_tips = this.child('txt_tips')
  #closeTimer = 0

  override onLoad(): void {
    super.onLoad()
    this.click('', () => this.closeSelf())
    EventProxy.create(this.node).addEvent(EventType.UPDATE_BUFF, this.updateBuff, this)
  }
  override draw(): void {
    this.updateBuff(GameAPI.selfId)
  }

  updateBuff(id: string): void {
    if (id !== GameAPI.selfId) return
    this.listBuff.data = shownBuffs()
    const isEmpty = this.listBuff.data.length === 0
    this.txt_tips.active = isEmpty
    TimeManager.clearTimer(this.#closeTimer)
    if (isEmpty) this.#closeTimer = TimeManager.doOnce(() => this.closeSelf(), EMPTY)
  }
}

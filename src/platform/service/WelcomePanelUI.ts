import { Lang } from '../../config/Lang'
import { TimeDisplay } from '../../core/DateUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { TimeManager } from '../../core/TimeManager'
import { taskManager } from '../../needs/taskManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { hasSwitch } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'
import { PfManger } from '../channel/PfManger'

/** Seconds until the window closes by itself. */
const PATIENCE = 10

/** The welcome window for a new character. The first task begins when it closes. */
export default class WelcomePanel extends UIPanel {
  readonly countdown = this.part('txtTime', TimerComp)
  readonly txtTime = this.rich('txtTime')
  #timer = 0

  override onLoad(): void {
    super.onLoad()
    this.click('btnStart', () => this.closeSelf())
  }

  override start(): void {
    const otherBackground = hasSwitch('otherWelcome', Pfconst.pid) ? 2 : 0
    const background = PfManger.isDrovan ? 1 : otherBackground
    for (const i of [0, 1, 2]) this.child(`bg${i}`).active = i === background
  }

  override refresh(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = TimeManager.doOnce(() => this.closeSelf(), PATIENCE)
    const showTime = (left: number) => {
      const text = Lang.welcome_desc.replace('%d', String(Math.ceil(left / 1000)))
      this.txtTime.text = HtmlUtils.setHtmlTextColor(text)
    }
    // The countdown shows its zero for another second, so the timer closes the window. On slow devices the countdown can
    // still end first.
    this.countdown.init({ display: TimeDisplay.Display_9, onTick: showTime, onEnd: () => this.closeSelf() })
    this.countdown.countDown(PATIENCE * 1000)
  }
  /** Nothing changes while it is open. */
  override draw(): void {}

  override preClose(): void {
    TimeManager.clearTimer(this.#timer)
    taskManager.setAutoStatus(true)
    taskManager.beginAutoMainTask()
  }
}

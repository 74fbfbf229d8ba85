import { SDK_COMMIT_USERINFO_NODE } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { TimeManager } from '../../core/TimeManager'
import { taskManager } from '../../needs/taskManager'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { hasSwitch } from '../channel/editions'
import { Pfconst } from '../channel/Pfconst'
import { PfManger } from '../channel/PfManger'

/** Seconds until the notice closes by itself. */
const PATIENCE = 5

const builtIn =
  '<color=#F3E4C8>红包回收得真实充值<br/>真实摆摊自由交易<br/>大陆神装散人逆袭<br/><br/>' +
  '所有装备均可通过BOSS获得！<br/>多倍爆率光柱爆满屏！<br/>特色活动根本停不下来！<br/><br/>' +
  '玩家违规操作处罚:<br/>开脚本外挂第一次封号三天、<br/>第二次封号半个月、第三次封半年。<br/>' +
  '游戏内禁止发联系方式，违规操作的<br/>第一次封号七天，第二次封号半年。<br/><br/>一起寻找共同回忆！</color>'

/** The first notice in the world. When it closes, automatic tasks begin and the start of the game is reported. */
export default class WelcomeRedPanel extends UIPanel {
  readonly countdown = this.part('btnStart/label', TimerComp)
  #timer = 0

  override onLoad(): void {
    super.onLoad()
    this.click('btnStart', () => this.closeSelf())
  }

  override refresh(): void {
    const isBuiltIn = hasSwitch('builtInNotice', Pfconst.pid)
    // new characters get the welcome window instead
    if (!isBuiltIn && UIManager.instance?.isNewcomer) {
      this.closeSelf()
      return
    }
    TimeManager.clearTimer(this.#timer)
    this.#timer = TimeManager.doOnce(() => this.closeSelf(), PATIENCE)
    if (isBuiltIn) this.rich('txtContent').text = builtIn
    // The countdown shows its zero for another second, so the timer closes the window. On slow devices the countdown can
    // still end first.
    this.countdown.init({
      text: '确定({0}S)',
      endText: '确定',
      display: TimeDisplay.Display_9,
      onEnd: () => this.closeSelf(),
    })
    this.countdown.countDown(PATIENCE * 1000)
  }
  /** Nothing changes while it is open. */
  override draw(): void {}

  override preClose(): void {
    TimeManager.clearTimer(this.#timer)
    taskManager.setAutoStatus(true)
    PfManger.sendActionNode(SDK_COMMIT_USERINFO_NODE.START_GAME)
  }
}

import { TimeDisplay } from '../../core/DateUtils'
import UIManager from '../../ui/panels/UIManager'
import { SPONSORS } from '../../ui/panels/windows'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { GuideOffer } from './GuideOffer'

/** Ms until it goes by itself. */
const SHOWN = 20_000

/** Reminds of the sponsorships, while the player lacks some. */
export default class GuideRechargePop extends GuideOffer {
  readonly timer = this.part('btnPet/txtTimer', TimerComp)

  override refresh(): void {
    this.timer.init({ display: TimeDisplay.Display_10, onEnd: () => this.closeSelf() })
    this.timer.countDown(SHOWN)
  }
  /** It only lasts for a moment. */
  override draw(): void {}
  protected lead(): void {
    UIManager.instance?.showPanel(...SPONSORS)
  }
}

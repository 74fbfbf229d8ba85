import { TimeDisplay } from '../../core/DateUtils'
import UIManager from '../../ui/panels/UIManager'
import { SPONSORS } from '../../ui/panels/windows'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { GuideOffer } from './GuideOffer'

/** Milliseconds until the reminder closes by itself. */
const CLOSES_AFTER = 20_000

/** The reminder about the sponsorships, for players who lack some. */
export default class GuideRechargePop extends GuideOffer {
  readonly timer = this.part('btnPet/txtTimer', TimerComp)

  override refresh(): void {
    this.timer.init({ display: TimeDisplay.Display_10, onEnd: () => this.closeSelf() })
    this.timer.countDown(CLOSES_AFTER)
  }
  /** Keeps a redraw from starting the countdown again. */
  override draw(): void {}
  protected openWindow(): void {
    UIManager.instance?.showPanel(...SPONSORS)
  }
}

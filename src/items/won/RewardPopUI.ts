import { TimeDisplay } from '../../core/DateUtils'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TipsManager } from '../../ui/tips/TipsManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import ItemCell from '../cells/ItemCell'

/** Milliseconds until the window closes. */
const CLOSES_AFTER = 5_000

/** An item that the player has won. */
export interface Prize {
  id: string
  count: number
  /** Whether it is one of the best prizes, which are marked. */
  isJiPin?: boolean
}

class PrizeCell extends Row<Prize> {
  readonly cell = this.part('cell', ItemCell)
  readonly rare = this.child('rare')

  show({ id, count, isJiPin = false }: Prize): void {
    this.cell.init({ id, count }, { showBinded: false })
    this.rare.active = isJiPin
    this.mark('rare', isJiPin)
  }
}

/** Shows the prizes of a draw. It closes by itself. */
export default class RewardPop extends UIPanel {
  readonly cells = this.list('list', PrizeCell)
  readonly txtTime = this.part('txtTime', TimerComp)

  override refresh(prizes?: readonly Prize[] | null): void {
    this.cells.data = prizes ?? []
    this.cells.scrollTo(0)
    this.txtTime.init({
      text: '{0}秒后自动关闭',
      display: TimeDisplay.Display_9,
      onEnd: () => this.#onTime(),
    })
    this.txtTime.countDown(CLOSES_AFTER)
  }
  /** Closes the window, unless a tip is open: then the countdown starts again. */
  #onTime(): void {
    if (TipsManager.instance.isShown) this.txtTime.countDown(CLOSES_AFTER)
    else this.closeSelf()
  }
}

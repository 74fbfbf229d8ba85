import { ProtoId } from '../../../protocol/ids'
import { TimeDisplay } from '../../core/DateUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Button } from '../../engine/page/Button'
import { widget } from '../../engine/page/View'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { ItemIndex } from '../things/ItemConst'

/** Milliseconds before the player can sort again. */
const SORT_COOLDOWN = 3000

/**
 * A button that has the server sort a container. It shows the seconds until it can be pressed again in its part "txt".
 */
export class SortButton extends ComponentBase {
  static override readonly className: string = 'SortButton'

  readonly btn = widget(this.node, Button)
  readonly timer = this.part('txt', TimerComp)
  container = ItemIndex.packge
  /** The page to sort; a storage sorts only the open one. */
  page: () => number = () => 0
  /** The button's text while it can be pressed. */
  caption = '整理'

  override onLoad(): void {
    super.onLoad()
    this.btn.onClick(() => this.#sort())
  }

  #sort(): void {
    NetAPI.sendMsg(ProtoId.C_511, { container: this.container, page: this.page() })
    this.btn.interactable = false
    this.timer.init({
      text: '({0}S)',
      endText: this.caption,
      display: TimeDisplay.Display_9,
      onEnd: () => {
        this.btn.interactable = true
      },
    })
    this.timer.countDown(SORT_COOLDOWN)
  }
}

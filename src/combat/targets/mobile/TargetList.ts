import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { EventUtils } from '../../../core/EventUtils'
import { NearTargets } from '../nearTargets'

/** The piece of the screen whose list leads the others. */
const LEADER = 'MainRightBottomUI'

/** The phone's list of those whom one can attack. Where there are several, they show the same tab. */
export default class TargetList extends NearTargets {
  static override readonly className: string = 'TargetList'

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.CHANGE_TARGET_TAB, tab => {
      if (!this.#leads && this.node.running) this.tab.selectIndex = tab
    })
  }

  get #leads(): boolean {
    return this.node.parent?.parent?.name === LEADER
  }
  protected override onTab(index: number): void {
    super.onTab(index)
    if (this.#leads) EventUtils.instance.emit(EventType.CHANGE_TARGET_TAB, index)
  }
}

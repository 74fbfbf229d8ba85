import { ActivityPage } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { updateDrawDot } from '../wheels/drawDot'

/** A page with draws that the player earns. Their state is sent in a message of its own. */
export abstract class DrawPage extends ActivityPage {
  /** The event after that message. */
  protected abstract readonly updateEvent: 'UPDATE_SDFL' | 'UPDATE_REBATE'
  protected abstract requestState(activity: string): void
  /** The number of remaining draws; 0 while it is unknown. */
  protected abstract get drawsLeft(): number

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(this.updateEvent, () => {
      updateDrawDot(this.data?.id, this.drawsLeft > 0)
      this.updateRed()
    })
    events.addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }
  override requestRes(): void {
    const { id } = this.data ?? {}
    if (id && this.node.running && ActiveManager.instance.getCloseTime(id) > 0) this.requestState(id)
  }
}

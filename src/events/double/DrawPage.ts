import { ActivityPage } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { noteDue } from '../wheels/due'

/** A page of draws that the player has earned. The server tells how they stand by a message of their own. */
export abstract class DrawPage extends ActivityPage {
  protected abstract readonly told: 'UPDATE_SDFL' | 'UPDATE_REBATE'
  protected abstract ask(activity: string): void
  /** Draws that are left, as far as that is known. */
  protected abstract get left(): number

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(this.told, () => {
      noteDue(this.data?.id, this.left > 0)
      this.updateRed()
    })
    events.addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }
  override requestRes(): void {
    const { id } = this.data ?? {}
    if (id && this.node.running && ActiveManager.instance.getCloseTime(id) > 0) this.ask(id)
  }
}

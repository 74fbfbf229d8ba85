import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { ComponentBase } from '../../ui/panels/UIBase'
import { type BattlePass, openingPass } from './passes'

/** The content of a page in the window of a pass. It is drawn again when the server sends a new state. */
export abstract class PassPart extends ComponentBase {
  /** The pass that is shown. `open` sets it. */
  pass: BattlePass = openingPass

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    for (const event of [EventType.CHAO_JI_ZHANLING, EventType.HE_FU_ZHANLING] as const)
      events.addEvent(event, () => this.draw())
  }
  /** Shows the page for a pass. */
  open(pass: BattlePass): void {
    this.pass = pass
    this.draw({ isNew: true })
  }
  /** Draws the page. `isNew` is true when it has just been opened. */
  abstract draw(state?: { isNew: boolean }): void
}

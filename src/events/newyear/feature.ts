// The invitation to the beasts of the new year, and the events of the festival's window.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { NewYearManager } from './NewYearManager'

declare module '../../core/events' {
  interface Events {
    /** The window of the festival should show this activity. */
    SKIP_NEWYEAR_PANEL: [activity: string]
    /** The server has sold the goods in the cart, or refused to. */
    NEWYEAR_CART_PAID: []
  }
}

export default feature({
  /** Shows the invitation when the beasts appear. If it is open, the message closes it. */
  messages: { [ProtoId.S_280]: () => UIManager.instance?.showOrHidePanel(PANEL_ID.NianShouPop) },
  ended: () => NewYearManager.destroyInstance(),
})

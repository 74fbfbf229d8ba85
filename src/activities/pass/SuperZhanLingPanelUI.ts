import { PassPanel } from './PassPanel'
import { openingPass } from './passes'

/** The window of the battle pass of a new server. */
export default class SuperZLPanel extends PassPanel {
  protected readonly pass = openingPass
}

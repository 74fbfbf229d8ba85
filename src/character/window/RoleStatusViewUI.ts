import { AttrSheet } from './AttrSheet'
import { status } from './sheetRows'

/** How the player fares against others. */
export default class RoleStatusView extends AttrSheet {
  protected readonly blocks = { status }
}

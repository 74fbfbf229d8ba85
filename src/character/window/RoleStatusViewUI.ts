import { AttrSheet } from './AttrSheet'
import { status } from './sheetRows'

/** The page with the player's profession and rates, such as the additional damage against other players. */
export default class RoleStatusView extends AttrSheet {
  protected readonly blocks = { status }
}

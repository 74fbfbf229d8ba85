import { AttrSheet } from './AttrSheet'
import { basics, specials } from './sheetRows'

/** What the player can do and bear. */
export default class RoleAttrView extends AttrSheet {
  protected readonly blocks = { base: basics, special: specials }
}

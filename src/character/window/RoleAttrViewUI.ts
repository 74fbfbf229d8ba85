import { AttrSheet } from './AttrSheet'
import { basics, specials } from './sheetRows'

/** The page with the player's basic and special attributes. */
export default class RoleAttrView extends AttrSheet {
  protected readonly blocks = { base: basics, special: specials }
}

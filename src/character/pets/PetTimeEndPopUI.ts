import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The tab of the wardrobe with the pets. */
const PETS = 4

/** The window that says that the pet's time is over. */
export default class PetTimeEndPop extends UIPanel {
  readonly btnOk = this.button('btnOk', () => {
    this.closeSelf()
    UIManager.instance?.showPanel(PANEL_ID.ClothespressPanel, PETS)
  })
}

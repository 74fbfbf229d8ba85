import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'

const PETS = 4

/** The pet that went along has left. */
export default class PetTimeEndPop extends UIPanel {
  readonly btnOk = this.button('btnOk', () => {
    this.closeSelf()
    UIManager.instance?.showPanel(PANEL_ID.ClothespressPanel, PETS)
  })
}

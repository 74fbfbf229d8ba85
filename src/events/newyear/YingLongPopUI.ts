import { UIPanel } from '../../ui/panels/UIPanel'
import { goHunting } from './hunt'
import './festive.css'

/** The beasts of the new year are there: does the player want to go? */
export default class NianShouPop extends UIPanel {
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnGo = this.button('btnGo', () => {
    this.closeSelf()
    goHunting()
  })
}

import { ActiveManager } from '../../activities/state/ActiveManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { goHunting } from './goToBeasts'
import { BEAST_HUNT } from './rules'
import './festive.css'

/**
 * The invitation to the beasts of the new year. It closes when they disappear. The class is named after its panel id,
 * and the file after its layout, `pop/YingLongPopUI`.
 */
export default class NianShouPop extends UIPanel {
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnGo = this.button('btnGo', () => {
    this.closeSelf()
    goHunting()
  })
  /** Whether the beasts were there in the last frame. The window may open before the client knows that they are. */
  #wereThere = false

  override update(): void {
    const areThere = ActiveManager.instance.activeIsOpen(BEAST_HUNT.id)
    if (this.#wereThere && !areThere) this.closeSelf()
    this.#wereThere = areThere
  }
}

import { UIPanel } from '../../ui/panels/UIPanel'
import { MapManager } from '../../world/map/MapManager'
import { HUNT } from './rules'

/** The beasts of the new year are there: does the player want to go? */
export default class NianShouPop extends UIPanel {
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly btnGo = this.button('btnGo', () => {
    this.closeSelf()
    MapManager.getInstance().enterMap(HUNT.map)
  })
}

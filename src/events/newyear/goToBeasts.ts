import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { MapManager } from '../../world/map/MapManager'
import { BEAST_HUNT } from './rules'

/** Takes the player to the map of the beasts, where he begins to fight by himself. */
export function goHunting(): void {
  UIManager.instance?.closePanel(PANEL_ID.NewYearPanel)
  MapManager.getInstance().enterMap(BEAST_HUNT.map, { cmd: 'autofight' })
}

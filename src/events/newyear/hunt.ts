import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { MapManager } from '../../world/map/MapManager'
import { HUNT } from './rules'

/** Goes to where the beasts are, and for them. */
export function goHunting(): void {
  UIManager.instance?.closePanel(PANEL_ID.NewYearPanel)
  MapManager.getInstance().enterMap(HUNT.map, { cmd: 'autofight' })
}

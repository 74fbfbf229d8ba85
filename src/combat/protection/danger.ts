import { UserConst } from '../../config/UserConst'
import { G_DANGER_HP } from '../../core/ConfigAPI'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { MapManager } from '../../world/map/MapManager'
import { lifeLeft } from './health'

/** Shows or hides the warning that the player is close to death. */
export function showDangerHp(): void {
  const isWanted = UserConfigManager.getConfigVal<number>(UserConst.nearDeathWarning, 0) === 1
  const isAlive = GameAPI.self?.isDead() === false
  const ui = UIManager.instance
  if (isWanted && isAlive && !MapManager.getInstance().areaIsSafe && lifeLeft() <= G_DANGER_HP)
    ui?.showPanel(PANEL_ID.DangerPanel)
  else if (ui?.isOpened(PANEL_ID.DangerPanel)) ui.closePanel(PANEL_ID.DangerPanel)
}

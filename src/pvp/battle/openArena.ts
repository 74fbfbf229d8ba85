import { ActiveManager } from '../../activities/state/ActiveManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import BattleManager from './BattleManager'
import { ArenaButton, BATTLE_TYPE } from './kinds'

/** The activity and the system of fights of three against three. */
const [TRIO, TEAMS] = ['hd_wdtx', 'so_wendingtianxia']
/** The page of the great battle. */
const FIFTY = 2

/** Opens the window of an arena in which the player can fight now. If there is none, the window shows the hours. */
export function openArena(): void {
  const kind = BattleManager.getCurType()
  const isGreat = kind === BATTLE_TYPE.FIFTY
  // the great battle is only for players who have signed up, or still can
  const { btnStatus = ArenaButton.CLOSED } = BattleManager.battleInfo ?? {}
  const isHeld = isGreat ? btnStatus !== ArenaButton.CLOSED : kind !== undefined
  const hasTrio = ActiveManager.instance.activeIsOpen(TRIO) && SysOpenManager.instance.isOpenById(TEAMS)
  if (!isHeld && hasTrio) UIManager.instance?.showPanel(PANEL_ID.Battle3v3Panel)
  else UIManager.instance?.showPanel(PANEL_ID.BattlePanel, isHeld && isGreat ? FIFTY : undefined)
}

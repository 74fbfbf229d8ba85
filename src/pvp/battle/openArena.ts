import { ActiveManager } from '../../activities/state/ActiveManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import BattleManager from './BattleManager'
import { ArenaButton, BATTLE_TYPE } from './kinds'

/** The activity and the system of fights of three against three. */
const [TRIO_ACTIVITY, TRIO_SYSTEM] = ['hd_wdtx', 'so_wendingtianxia']
/** The index of the great battle's page in the window of the arenas. */
const GREAT_PAGE = 2

/** Opens the window of an arena in which the player can fight now. If there is none, the window shows the hours. */
export function openArena(): void {
  const kind = BattleManager.getCurType()
  const isGreat = kind === BATTLE_TYPE.FIFTY
  // the great battle is only for players who have signed up, or still can
  const { btnStatus = ArenaButton.CLOSED } = BattleManager.battleInfo ?? {}
  const canFight = isGreat ? btnStatus !== ArenaButton.CLOSED : kind !== undefined
  const canFightInTrio =
    ActiveManager.instance.activeIsOpen(TRIO_ACTIVITY) && SysOpenManager.instance.isOpenById(TRIO_SYSTEM)
  if (!canFight && canFightInTrio) UIManager.instance?.showPanel(PANEL_ID.Battle3v3Panel)
  else UIManager.instance?.showPanel(PANEL_ID.BattlePanel, canFight && isGreat ? GREAT_PAGE : undefined)
}

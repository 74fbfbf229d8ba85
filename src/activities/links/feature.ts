import { DataManager } from '../../config/DataManager'
import { UserConst } from '../../config/UserConst'
import type { Command } from '../../core/CmdUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { whyShut } from '../../core/mapRules'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { inviteTo } from '../../hud/rows/invitations'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { ActiveManager } from '../state/ActiveManager'

/** The page of the great battle (巅峰之战) in the window of the arenas. */
const GREAT_BATTLE_PAGE = 2

/**
 * The command `huodong`: opens the invitation to an activity. That to the guild's bosses opens at most once an hour,
 * and waits until no other window is open.
 */
function openActivity([, activity]: Command): void {
  const id = String(activity)
  if (id === 'familybossmap' || id === 'familybossmapkf') {
    const hour = ServerTimeUtils.getOpenServerHourInt()
    const lastHour = UserConfigManager.getConfigVal<unknown>(UserConst.familyBossShowTime, '')
    // the command is `['enter', map]`
    const [, map = ''] = DataManager.getData('ActiveCfg', id)?.npcId ?? []
    // no invitation while the map is closed for the player's guild
    if (!GameAPI.hasGuild || whyShut(String(map)) || lastHour === hour) return
    UserConfigManager.setConfig(UserConst.familyBossShowTime, hour)
    inviteTo(id, () => ActiveManager.instance.activeIsOpen(id))
    return
  }
  UIManager.instance?.showPanel(PANEL_ID.ActivityPop, activity)
  // the ids of all rounds of the great battle begin like this
  if (id.startsWith('hd_dfzc')) UIManager.instance?.showPanel(PANEL_ID.BattlePanel, GREAT_BATTLE_PAGE)
}

export default feature({ commands: { huodong: openActivity } })

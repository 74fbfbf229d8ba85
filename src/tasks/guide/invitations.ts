// Calls for help against a boss by other players.
import type { Message } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { ShortcutBtnType } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'

declare module '../../core/events' {
  interface Events {
    /** The list of calls for help has changed. */
    HELP_CALLS: []
  }
}

export interface Invitation {
  /** The id of the player who calls. */
  id: string
  map_id: string
  /** The player's name. It has to be escaped before it is used in HTML. */
  name: string
}

export const invitations: Invitation[] = []

/** Removes a call that is over, or that the player has answered. */
export function endCall(id: string): void {
  const index = invitations.findIndex(each => each.id === id)
  if (index >= 0) invitations.splice(index, 1)
  if (!invitations.length) UIManager.instance?.removeTipsShortcutBtn(ShortcutBtnType.BossHelp)
  EventUtils.instance.emit('HELP_CALLS')
}

/** Removes all calls when the connection breaks. The server sends the current ones after the reconnection. */
export function forgetCalls(): void {
  for (const { id } of [...invitations]) endCall(id)
}

/**
 * Adds a call, which replaces an earlier one of the same player. A message without a map ends his call. The setting
 * against calls (`setAssistKey`) only holds until the player has won his first prize of a welfare boss that day.
 */
export function updateFuLiBossXieZhu({ map: map_id, id, name }: Message<'HelpCall'>): void {
  if (!map_id) {
    endCall(id)
    return
  }
  const isSilenced = UserConfigManager.getConfigVal<number>(UserConst.setAssistKey, 0) === 1
  const prizesToday = GameAPI.numberOf(ATT.net_fuliBossEnterCount)
  if (isSilenced && !(prizesToday > 0)) return
  const known = invitations.findIndex(each => each.id === id)
  if (invitations[known]?.map_id !== map_id) {
    if (known >= 0) invitations.splice(known, 1)
    invitations.push({ id, map_id, name })
    EventUtils.instance.emit('HELP_CALLS')
  }
  if (!hasWindow(PANEL_ID.BossHelpPanel)) return
  const ui = UIManager.instance
  ui?.addTipsByShortcutBtn(ShortcutBtnType.BossHelp, () => ui.showPanel(PANEL_ID.BossHelpPanel), {
    stays: true,
  })
}

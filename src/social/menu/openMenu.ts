import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import type { PlayerInfo, PlayerMenu } from './PlayerMenuManager'

/** Opens the menu of another player next to the pointer. */
export const openMenu = (player_info: PlayerInfo, btn_tab: readonly PlayerMenu[]): void =>
  UIManager.instance?.showOrHidePanel(PANEL_ID.PlayerMenuTips, { player_info, btn_tab })

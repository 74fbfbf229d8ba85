import type { ViewPlayerInfo } from '../../../protocol/codec'
import { GameAPI } from '../../core/GameAPI'
import { all } from '../../core/rowQueries'
import { OpenType } from '../../hud/systems/openRules'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import type { ItemIndex } from '../../items/things/ItemConst'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import type { Door } from './GearBoard'

/** The options of a button. */
interface Options {
  /** The other player whose gear the window shows. */
  other?: ViewPlayerInfo | null
  /** The system that has to be open. Before that the button says what it needs. */
  system?: string
  /** The kind of gear in the window. There is no button if the game has no such gear. */
  gear?: ItemIndex
}

/** The button appears this many levels before its system opens. */
const SOON = 20

/** Whether the player will soon have the level for a system. Systems that don't open by level always count as near. */
function isNear(system: string): boolean {
  const { openType, openPars } = SysOpenManager.getSystemById(system) ?? {}
  return openType !== OpenType.LEVEL || GameAPI.me.level >= Number(openPars?.[0]) - SOON
}

/** A list with the button that opens and closes a window, or an empty list if there is nothing to show. */
export function doorTo(text: string, panel: PANEL_ID, { other = null, system, gear }: Options): Door[] {
  const isEmpty = gear !== undefined && !all('EquipCfg', { otherIndex: gear }).length
  if (!hasWindow(panel) || isEmpty || (system && !isNear(system))) return []
  const open = () => {
    if (!system || SysOpenManager.instance.isOpenById(system, { tellsWhy: true }))
      UIManager.instance?.showOrHidePanel(panel, other)
  }
  return [{ text, open }]
}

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
  /** The system that has to be open. The button appears `SOON` levels before that, and then says what it needs. */
  system?: string
  /** The button appears only when the system is open. */
  isHiddenBefore?: true
  /** The kind of gear in the window. There is no button if the game has no such gear. */
  gear?: ItemIndex
}

/** How many levels before its system opens a button appears. */
const SOON = 20

/** Whether the player will soon have the level for a system. Systems that don't open by level always count as near. */
function isNear(system: string): boolean {
  const { openType, openPars } = SysOpenManager.getSystemById(system) ?? {}
  return openType !== OpenType.LEVEL || GameAPI.me.level >= Number(openPars?.[0]) - SOON
}

/** A list with the button that opens and closes a window, or an empty list if there is nothing to show. */
export function doorTo(
  text: string,
  panel: PANEL_ID,
  { other = null, system, isHiddenBefore, gear }: Options,
): Door[] {
  const isEmpty = gear !== undefined && !all('EquipCfg', { otherIndex: gear }).length
  if (!hasWindow(panel) || isEmpty) return []
  const isShown = (id: string) => (isHiddenBefore ? SysOpenManager.instance.isOpenById(id) : isNear(id))
  if (system && !isShown(system)) return []
  const open = () => {
    if (!system || SysOpenManager.instance.isOpenById(system, { tellsWhy: true }))
      UIManager.instance?.showOrHidePanel(panel, other)
  }
  return [{ text, open }]
}

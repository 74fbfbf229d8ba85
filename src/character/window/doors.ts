import type { ViewPlayerInfo } from '../../../protocol/codec'
import { GameAPI } from '../../core/GameAPI'
import { all } from '../../core/rowQueries'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import type { ItemIndex } from '../../items/things/ItemConst'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import type { Door } from './GearBoard'

interface Way {
  /** Whom the window shows instead of the player. */
  other?: ViewPlayerInfo | null
  /** A closed system says what it takes. */
  system?: string
  /** What the window shows: without any such gear in the game nothing leads there. */
  gear?: ItemIndex
}

/** How many levels before a system opens one hears of it. */
const SOON = 20

function isNear(system: string): boolean {
  const { openType, openPars } = SysOpenManager.getSystemById(system) ?? {}
  return openType !== 0 || GameAPI.me.level >= Number(openPars?.[0]) - SOON
}

/** A button that opens a window, and closes it again. */
export function doorTo(text: string, panel: PANEL_ID, { other = null, system, gear }: Way): Door[] {
  const isEmpty = gear !== undefined && !all('EquipCfg', { otherIndex: gear }).length
  if (!hasWindow(panel) || isEmpty || (system && !isNear(system))) return []
  const open = () => {
    if (!system || SysOpenManager.instance.isOpenById(system, { tellsWhy: true }))
      UIManager.instance?.showOrHidePanel(panel, other)
  }
  return [{ text, open }]
}

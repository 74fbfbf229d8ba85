import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'

/** Shows the button of an offer, if one is named, and its window. False when that is open already, or isn't there. */
export function bring(system: string | null, panel: PANEL_ID): boolean {
  const row = system ? SysOpenManager.getOpenByDataId(system) : undefined
  if (row && !SysOpenManager.instance.triggerByOffer(row.id))
    EventUtils.instance.emit(EventType.SYSTEM_OPEN, row)
  const ui = UIManager.instance
  if (!ui || !hasWindow(panel) || ui.isOffered(panel)) return false
  ui.offerPanel(panel)
  return true
}

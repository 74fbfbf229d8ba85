import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import type { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'

/**
 * Opens the window of an offer, and shows the button of `system` if that is given. Returns false if the window is open
 * already or doesn't exist.
 */
export function offerWindow(system: string | null, panel: PANEL_ID): boolean {
  const row = system ? SysOpenManager.getOpenByDataId(system) : undefined
  // the button of a system that is open already is only drawn again
  if (row && !SysOpenManager.instance.triggerByOffer(row.id))
    EventUtils.instance.emit(EventType.SYSTEM_OPEN, row)
  const ui = UIManager.instance
  if (!ui || !hasWindow(panel) || ui.isOffered(panel)) return false
  ui.offerPanel(panel)
  return true
}

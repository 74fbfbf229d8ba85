import type { Message } from '../../../protocol/codec'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

/**
 * Opens the bar with the progress of taking the flag near the player, or closes it if nobody is taking that. The open bar
 * updates itself.
 */
export function showCapture(capture?: Message<'FlagCapture'>): void {
  const windows = UIManager.instance
  if (capture?.isTaking !== 1) windows?.closePanel(PANEL_ID.DuoqizhanProPanel)
  else if (!windows?.isOpened(PANEL_ID.DuoqizhanProPanel))
    windows?.showPanel(PANEL_ID.DuoqizhanProPanel, capture)
}

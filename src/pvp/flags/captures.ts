import type { Message } from '../../../protocol/codec'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

/** Closes the bar with the progress of taking a flag. */
export const hideCapture = (): void => UIManager.instance?.closePanel(PANEL_ID.DuoqizhanProPanel)

/**
 * Opens the bar with the progress of taking the flag near the player, or closes it if nobody is taking that. The open
 * bar updates itself.
 */
export function showCapture(capture: Message<'FlagCapture'>): void {
  if (capture.isTaking !== 1) hideCapture()
  else if (!UIManager.instance?.isOpened(PANEL_ID.DuoqizhanProPanel))
    UIManager.instance?.showPanel(PANEL_ID.DuoqizhanProPanel, capture)
}

import type { Message } from '../../../protocol/codec'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'

/** Shows who takes the flag beside the player, or that nobody does any more. From then on the bar hears of it by itself. */
export function showCapture(capture?: Message<'FlagCapture'>): void {
  const windows = UIManager.instance
  if (capture?.isTaking !== 1) windows?.closePanel(PANEL_ID.DuoqizhanProPanel)
  else if (!windows?.isOpened(PANEL_ID.DuoqizhanProPanel))
    windows?.showPanel(PANEL_ID.DuoqizhanProPanel, capture)
}

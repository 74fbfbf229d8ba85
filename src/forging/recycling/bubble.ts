// The shortcut that appears on the main screen when there is something to hand in for a red packet.
import { ShortcutBtnType } from '../../config/enums'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { allDue } from './offers'

/** The offers that the shortcut has announced already. */
let announced: ReadonlySet<string> = new Set()

/** Shows the shortcut if there is something new to hand in, and removes it if there is nothing left. */
export function showBubble(): void {
  const due = allDue()
  const hasNews = due.some(({ id }) => !announced.has(id))
  announced = new Set(due.map(({ id }) => id))
  const ui = UIManager.instance
  if (!due.length) ui?.removeTipsShortcutBtn(ShortcutBtnType.HBRecycle)
  else if (hasNews && !ui?.isOpened(PANEL_ID.HBRecyclePanel))
    ui?.addTipsByShortcutBtn(ShortcutBtnType.HBRecycle, () => ui.showPanel(PANEL_ID.HBRecyclePanel))
}
/** Lets the shortcut announce all offers again after the next login. */
export function forgetBubble(): void {
  announced = new Set()
}

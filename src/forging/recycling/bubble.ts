// The red packet that flies in when there is something to hand in.
import { ShortcutBtnType } from '../../config/enums'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { allDue } from './offers'

/** What has been announced already. It isn't announced again. */
let told: ReadonlySet<string> = new Set()

export function showBubble(): void {
  const due = allDue()
  const hasNews = due.some(({ id }) => !told.has(id))
  told = new Set(due.map(({ id }) => id))
  const ui = UIManager.instance
  if (!due.length) ui?.removeTipsShortcutBtn(ShortcutBtnType.HBRecycle)
  else if (hasNews && !ui?.isOpened(PANEL_ID.HBRecyclePanel))
    ui?.addTipsByShortcutBtn(ShortcutBtnType.HBRecycle, () => ui.showPanel(PANEL_ID.HBRecyclePanel))
}
export function forgetBubble(): void {
  told = new Set()
}

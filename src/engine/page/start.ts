import './base.css'
import './theme.css'
import { startInput } from './input'
import { watchStyles } from './lostStyles'
import { choosePlainFont } from './plainFont'
import { stage } from './stage'

/** Sets up the page: the stage fills the window, and receives all touches and keys. */
export function startPage(el: HTMLElement): void {
  stage.attach(el)
  startInput()
  watchStyles()
  // if this fails, the device's own font is used
  choosePlainFont().catch(() => {})
}

import './base.css'
import './theme.css'
import { startInput } from './input'
import { watchStyles } from './lostStyles'
import { choosePlainFont } from './plainFont'
import { stage } from './stage'

/** Makes the page the game's: its stage fills the window and hears every touch and key. */
export function startPage(el: HTMLElement): void {
  stage.attach(el)
  startInput()
  watchStyles()
  // without it the device's own will do
  choosePlainFont().catch(() => {})
}

import { TimeDisplay } from '../core/DateUtils'
import { MsgManager } from '../ui/notices/MsgManager'
import type { UIBase } from '../ui/panels/UIBase'

/**
 * A text over the map that counts down until a contest begins; "{0}" in it stands for the time left. It is removed with
 * the panel `owner`.
 */
export class Announcement {
  readonly #text: string
  readonly #display: string
  isShown = false

  constructor(owner: UIBase, text: string, display: string = TimeDisplay.Display_10) {
    this.#text = text
    this.#display = display
    owner.own(() => {
      if (this.isShown) MsgManager.closeTimeDown()
    })
  }
  show(ms: number): void {
    this.isShown = true
    const onEnd = () => {
      this.isShown = false
    }
    MsgManager.showTimeDown(this.#text, ms, { display: this.#display, onEnd })
  }
}

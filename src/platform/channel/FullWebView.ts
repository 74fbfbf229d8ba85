import { MyLog } from '../../core/MyLog'
import { elementOf } from '../../engine/page/PageSkin'
import { onTouch } from '../../engine/touch'
import { ComponentBase } from '../../ui/panels/UIBase'

/** A web page over the whole screen, shut off from the game's own. */
export class FullWebView extends ComponentBase {
  static override readonly className: string = 'FullWebView'

  readonly #frame = elementOf(this.child('page')) as HTMLIFrameElement

  override onLoad(): void {
    this.own(onTouch(this.child('btnClose'), 'touch-end', () => this.#close()))
  }

  showWeb(address: string): void {
    const url = URL.canParse(address, location.href) ? new URL(address, location.href) : null
    if (url && ['http:', 'https:'].includes(url.protocol)) {
      this.#frame.src = url.href
      this.node.active = true
    } else MyLog.error('no web page:', url?.protocol)
  }

  #close(): void {
    this.node.active = false
    this.#frame.src = 'about:blank'
  }
}

import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { PANEL_ID } from '../panels/PANEL_ID'
import UIManager from '../panels/UIManager'
import { RisingLines } from './RisingLines'

/** The most lines that wait; older ones are dropped. */
const MAX_WAITING = 10

/** Shows what the player gains and spends, line by line, next to the fight. */
export class MainFloatText extends RisingLines {
  static override readonly className: string = 'MainFloatText'
  static instance: MainFloatText | null = null

  protected override readonly template = this.child('msgTemplate')

  override onLoad(): void {
    MainFloatText.instance = this
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAIN_FLOAT_TEXT, text => {
      // the desktop layout has a permanent log instead
      if (!ConfigAPI.isMobile || ConfigAPI.isInBackground) return
      // gains of automatic fighting aren't shown while the player looks at a window
      if (GameAPI.me.isAutoFighting && UIManager.instance?.isBusy) return
      // the chat covers this area, and contains the same lines
      if (UIManager.instance?.isOpened(PANEL_ID.ChatPanel)) return
      this.addLine(text)
      if (this.msgList.length > MAX_WAITING) this.msgList.shift()
    })
    events.addEvent(EventType.CLEAN_FLOAT_QUEUE, () => {
      this.msgList.length = 0
    })
  }
  override onDestroy(): void {
    if (MainFloatText.instance === this) MainFloatText.instance = null
  }
}

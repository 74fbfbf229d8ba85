import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { PANEL_ID } from '../panels/PANEL_ID'
import UIManager from '../panels/UIManager'
import { RisingLines } from './RisingLines'

/** How many of the latest finds wait to be told. */
const MOST_WAITING = 10

/** What the player gains and spends, line by line beside the fight. */
export class MainFloatText extends RisingLines {
  static override readonly className: string = 'MainFloatText'
  static instance: MainFloatText | null = null

  protected override readonly template = this.child('msgTemplate')

  override onLoad(): void {
    MainFloatText.instance = this
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAIN_FLOAT_TEXT, text => {
      // the desktop has a log of its own, which one can look at again
      if (!ConfigAPI.isMobile || ConfigAPI.isInBackground) return
      // what a hunt brings meanwhile is nothing to somebody who looks at a window
      if (GameAPI.me.isAutoFighting && UIManager.instance?.isBusy) return
      // the chat lies there, and has a record of it all
      if (UIManager.instance?.isOpened(PANEL_ID.ChatPanel)) return
      this.tell(text)
      if (this.msgList.length > MOST_WAITING) this.msgList.shift()
    })
    events.addEvent(EventType.CLEAN_FLOAT_QUEUE, () => {
      this.msgList.length = 0
    })
  }
  override onDestroy(): void {
    if (MainFloatText.instance === this) MainFloatText.instance = null
  }
}

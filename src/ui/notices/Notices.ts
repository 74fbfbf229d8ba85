import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { ComponentBase } from '../panels/UIBase'
import UIManager from '../panels/UIManager'
import { MainFloatText } from './MainFloatText'
import { MsgAttComp } from './MsgAttComp'
import { MsgBottomCenterComp } from './MsgBottomCenterComp'
import MsgFollowMouseComp from './MsgFollowMouse'
import { MsgSkillComp } from './MsgSkillComp'
import { MsgTopComp } from './MsgTopComp'

/** Contains the notices that have a fixed place on the screen. */
export default class Notices extends ComponentBase {
  readonly top = this.part('MsgTop', MsgTopComp)
  readonly bottom = this.part('MsgBottomCenter', MsgBottomCenterComp)
  readonly skill = this.part('MsgSkill', MsgSkillComp)
  readonly att = this.part('MsgAtt', MsgAttComp)
  readonly gains = this.part('MainFloatTextUI', MainFloatText)

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    // the texts at the top are behind open windows
    for (const change of [EventType.OPEN_UI, EventType.CLOSE_UI] as const)
      events.addEvent(change, () => this.mark('behind', UIManager.instance?.isBusy === true))
    // a notice about a missing item comes together with the window that tells how to get one
    events.addEvent(EventType.OPEN_UI, () => MsgFollowMouseComp.makeRoom())
  }
}

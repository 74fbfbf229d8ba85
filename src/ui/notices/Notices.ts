import { ComponentBase } from '../panels/UIBase'
import { MainFloatText } from './MainFloatText'
import { MsgAttComp } from './MsgAttComp'
import { MsgBottomCenterComp } from './MsgBottomCenterComp'
import { MsgSkillComp } from './MsgSkillComp'
import { MsgTopComp } from './MsgTopComp'

/** The notices that have a fixed place on the screen. */
export default class Notices extends ComponentBase {
  readonly top = this.part('MsgTop', MsgTopComp)
  readonly bottom = this.part('MsgBottomCenter', MsgBottomCenterComp)
  readonly skill = this.part('MsgSkill', MsgSkillComp)
  readonly att = this.part('MsgAtt', MsgAttComp)
  readonly gains = this.part('MainFloatTextUI', MainFloatText)
}

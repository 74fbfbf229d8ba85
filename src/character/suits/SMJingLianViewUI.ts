import { SULTTYPE } from '../../forging/bonus/suits'
import { tracks } from '../../forging/levels/tracks'
import { DivineSlots } from './DivineSlots'

/** The rules of the page. */
const text =
  '1.精炼的对象是神魔装备位，更换装备后精炼属性不会消失\n2.精炼不会失败，全部部位达到同一等级后激活套装属性'

/** The page that refines (精炼) the slots for the gear of gods and demons. */
export default class SMJingLianView extends DivineSlots {
  protected override readonly track = tracks.divineRefining
  protected override readonly suit = SULTTYPE.jinglian
  protected override readonly buttonText = '精 炼'
  protected override readonly rules = ['精炼说明', text] as const
}

import { tracks } from '../../forging/levels/tracks'
import { DivineSlots } from './DivineSlots'

/** The rules of the page. */
const text =
  '1.主宰的对象是神魔装备位，更换装备后主宰属性不会消失\n2.主宰不会失败，全部部位达到同一等级后激活套装属性'

/** The page of dominion (主宰) over the slots for the gear of gods and demons. */
export default class SMDominateView extends DivineSlots {
  protected override readonly track = tracks.divineDominion
  protected override readonly buttonText = '主 宰'
  protected override readonly rules = ['主宰说明', text] as const
}

import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The window with the ornaments of gods and demons (神饰). */
export default class SMShenShiPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 8 }, (_, slot) => [ItemIndex.shenShiEquip, slot] as const)
}

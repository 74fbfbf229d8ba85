import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The pieces of the fierce beasts. */
export default class SMXiongShouPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 5 }, (_, slot) => [ItemIndex.xiongshou, slot] as const)
}

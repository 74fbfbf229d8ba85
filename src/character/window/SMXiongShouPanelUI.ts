import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The window with the gear of the fierce beasts (凶兽). */
export default class SMXiongShouPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 5 }, (_, slot) => [ItemIndex.xiongshou, slot] as const)
}

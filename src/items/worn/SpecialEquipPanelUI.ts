import { ItemIndex } from '../things/ItemConst'
import { WornSlots } from './WornSlots'

/** A small window with a few of the worn pieces, for links in the tables that name it. */
export default class SpecialEquipPanel extends WornSlots {
  protected readonly slots = [
    // helmet, necklace, both bracelets and the left ring, then a divine piece (神装)
    ...[2, 3, 4, 5, 6].map(slot => [ItemIndex.equip, slot] as const),
    [ItemIndex.shenzhuang, 10] as const,
  ]
}

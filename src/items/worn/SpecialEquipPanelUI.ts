import { ItemIndex } from '../things/ItemConst'
import { WornSlots } from './WornSlots'

/** Pieces for which the character's window has no place. */
export default class SpecialEquipPanel extends WornSlots {
  protected readonly slots = [
    ...[2, 3, 4, 5, 6].map(slot => [ItemIndex.equip, slot] as const),
    [ItemIndex.shenzhuang, 10] as const,
  ]
}

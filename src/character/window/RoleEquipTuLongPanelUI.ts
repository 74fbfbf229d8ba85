import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The gear of those who slay dragons. */
export default class RoleEquipTuLongPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 10 }, (_, slot) => [ItemIndex.TuLongEquip, slot] as const)
}

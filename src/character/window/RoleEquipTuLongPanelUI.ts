import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The window with the dragon slayer's gear (屠龙). */
export default class RoleEquipTuLongPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 10 }, (_, slot) => [ItemIndex.TuLongEquip, slot] as const)
}

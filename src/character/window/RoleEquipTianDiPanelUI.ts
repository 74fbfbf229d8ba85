import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The window with the gear of the emperor of heaven (天帝). */
export default class RoleEquipTianDiPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 10 }, (_, slot) => [ItemIndex.tianDiEquip, slot] as const)
}

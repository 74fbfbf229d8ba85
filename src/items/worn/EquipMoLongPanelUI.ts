import { ItemIndex } from '../things/ItemConst'
import { WornSlots } from './WornSlots'

/** The window of the demon dragon's equipment (魔龙装备). */
export default class EquipMoLonglPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 9 }, (_, slot) => [ItemIndex.moLongEquip, slot] as const)
}

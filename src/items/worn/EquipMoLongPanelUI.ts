import { ItemIndex } from '../things/ItemConst'
import { WornSlots } from './WornSlots'

/** The gear of the demon dragon. */
export default class EquipMoLonglPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 9 }, (_, slot) => [ItemIndex.moLongEquip, slot] as const)
}

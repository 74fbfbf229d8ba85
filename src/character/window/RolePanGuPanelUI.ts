import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The window with the talismans of Pangu (盘古), the first giant. */
export default class PanGuFuPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 6 }, (_, slot) => [ItemIndex.pangufu, slot] as const)
}

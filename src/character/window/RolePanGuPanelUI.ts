import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The talismans of the first giant. */
export default class PanGuFuPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 6 }, (_, slot) => [ItemIndex.pangufu, slot] as const)
}

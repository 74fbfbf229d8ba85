import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The window with the gear of the arena (竞技). */
export default class RoleJingjiPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 10 }, (_, slot) => [ItemIndex.jingji, slot] as const)
}

import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'

/** The gear of the arena. */
export default class RoleJingjiPanel extends WornSlots {
  protected readonly slots = Array.from({ length: 10 }, (_, slot) => [ItemIndex.jingji, slot] as const)
}

import { ItemIndex } from '../../items/things/ItemConst'
import { GearPage, slotsOf } from './GearPage'

/** The page (圣兽) with the gear of divine beasts (神兽) and fierce beasts (凶兽), and the first holy artifacts. */
export default class RoleAthleticsView extends GearPage {
  protected readonly left = slotsOf(ItemIndex.shenshou, 0, 1, 2, 3, 4)
  protected readonly right = slotsOf(ItemIndex.xiongshou, 0, 1, 2, 3, 4)
  protected override readonly below = slotsOf(ItemIndex.shengqi, 0, 1, 2)
}

import { ItemIndex } from '../../items/things/ItemConst'
import { GearPage, slotsOf } from './GearPage'

/** The page with the gear of the holy beasts (圣兽) and the fierce beasts (凶兽). */
export default class RoleAthleticsView extends GearPage {
  protected readonly left = slotsOf(ItemIndex.shenshou, 0, 1, 2, 3, 4)
  protected readonly right = slotsOf(ItemIndex.xiongshou, 0, 1, 2, 3, 4)
  protected override readonly below = slotsOf(ItemIndex.shengqi, 0, 1, 2)
}

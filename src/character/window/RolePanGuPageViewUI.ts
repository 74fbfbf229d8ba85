import { ItemIndex } from '../../items/things/ItemConst'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { doorTo } from './doors'
import { GearPage, slotsOf } from './GearPage'

/** The page with the gear of Pangu (盘古), the first giant. */
export default class RolePanGuPageView extends GearPage {
  protected readonly left = slotsOf(ItemIndex.panguPageEquip, 0, 1, 2, 3, 4)
  protected readonly right = slotsOf(ItemIndex.panguPageEquip, 5, 6, 7, 8, 9)
  protected override readonly hasAura = false

  protected override doors() {
    return [
      ...doorTo('天帝', PANEL_ID.EquipTianDiPanel, { other: this.otherPlayer, gear: ItemIndex.tianDiEquip }),
      ...doorTo('屠龙', PANEL_ID.EquipTuLongPanel, { other: this.otherPlayer, gear: ItemIndex.TuLongEquip }),
    ]
  }
}

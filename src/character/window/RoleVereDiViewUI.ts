import { ItemIndex } from '../../items/things/ItemConst'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { doorTo } from './doors'
import { GearPage, slotsOf } from './GearPage'

/** The page with the gear of gods and demons (神魔). */
export default class RoleVereDiView extends GearPage {
  protected readonly left = slotsOf(ItemIndex.vereDiEquip, 0, 1, 2, 3, 4)
  protected readonly right = slotsOf(ItemIndex.vereDiEquip, 5, 6, 7, 8, 9)
  /** Two slots for which the game has no gear yet, so they are left out. */
  protected override readonly below = slotsOf(ItemIndex.doulihudun, 5, 6)
  protected override readonly hasAura = false

  protected override doors() {
    return [
      ...doorTo('凶兽', PANEL_ID.SMXiongShouPanel, { other: this.otherPlayer, gear: ItemIndex.xiongshou }),
      ...doorTo('神饰', PANEL_ID.SMShenShiPanel, { other: this.otherPlayer, gear: ItemIndex.shenShiEquip }),
      ...doorTo('魔龙', PANEL_ID.EquipMoLonglPanel, {
        other: this.otherPlayer,
        system: 'so_equipmolong',
        isHiddenBefore: true,
        gear: ItemIndex.moLongEquip,
      }),
    ]
  }
}

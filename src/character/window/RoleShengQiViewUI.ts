import { ItemIndex } from '../../items/things/ItemConst'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { doorTo } from './doors'
import { GearPage, slotsOf } from './GearPage'

/** The holy artifacts. */
export default class RoleShengQiView extends GearPage {
  protected readonly left = slotsOf(ItemIndex.shengqi, 0, 1, 2, 3)
  protected readonly right = slotsOf(ItemIndex.shengqi, 4, 5, 6, 7, 8)

  protected override doors() {
    return [
      // what one has handed in is nobody else's business
      ...(this.otherPlayer ? [] : doorTo('收藏', PANEL_ID.CollectPanel, null, { system: 'so_shoucang' })),
      ...doorTo('天罡', PANEL_ID.TianGangPanelUI, this.otherPlayer, { system: 'so_bagua' }),
      ...doorTo('盘古', PANEL_ID.RolePanGuPanel, this.otherPlayer, {
        system: 'so_pangufu',
        gear: ItemIndex.pangufu,
      }),
    ]
  }
}

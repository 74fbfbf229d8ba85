import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { ItemIndex } from '../../items/things/ItemConst'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { doorTo } from './doors'
import { GearPage, slotsOf } from './GearPage'

/** The last four slots appear on this day of the server. */
const LATER_DAY = 8

/** The page with the gear of the gods (神装). */
export default class RoleShenZhuangView extends GearPage {
  protected readonly left = slotsOf(ItemIndex.shenzhuang, 0, 1, 2, 3, 4, 5)
  protected readonly right = slotsOf(ItemIndex.shenzhuang, 6, 7, 8, 9, 10, 11)
  protected override readonly below =
    ServerTimeUtils.getOpenServerDay() >= LATER_DAY ? slotsOf(ItemIndex.shenzhuang, 12, 13, 14, 15) : []

  protected override doors() {
    return doorTo('天罡', PANEL_ID.TianGangPanelUI, {
      other: this.otherPlayer,
      system: 'so_bagua',
      isHiddenBefore: true,
    })
  }
}

import { GameAPI } from '../../core/GameAPI'
import { ItemIndex } from '../../items/things/ItemConst'
import type { Slot } from '../../items/worn/wornSlot'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { doorTo } from './doors'
import type { Worn } from './GearBoard'
import { GearPage, slotsOf } from './GearPage'

const { equip, equipNormal, doulihudun } = ItemIndex

/** What one wears every day, and how one looks in it. */
export default class RoleInfoView extends GearPage {
  protected readonly left = slotsOf(equip, 0, 1, 3, 4, 6)
  protected readonly right = slotsOf(equip, 2, 5, 7, 8, 9)
  protected override readonly below = [...slotsOf(equipNormal, 3, 4), ...slotsOf(doulihudun, 2, 3, 4)]

  protected override showModel(): void {
    super.showModel()
    if (this.otherPlayer) this.board.model.showOtherSpecialEquip(this.otherPlayer)
  }

  protected override worn(at: Slot): Worn {
    const [container, slot] = at
    const worn = super.worn(at)
    // what else is worn changes by other ways
    if (container !== equip) return { ...worn, isFree: false }
    const dominion = GameAPI.selfData?.zhuZaiList.find(({ weidu }) => weidu === equip)
    return { ...worn, level: this.otherPlayer ? 0 : (dominion?.lvs[slot] ?? 0) }
  }

  protected override doors() {
    const isArenaOpen = sysOpenManager.isOpenById('so_jingjizhuangbei')
    return [
      ...doorTo('生肖', PANEL_ID.XingZuoPanel, this.otherPlayer, { system: 'so_shengxiao' }),
      ...(isArenaOpen
        ? doorTo('竞技', PANEL_ID.RoleJingjiPanel, this.otherPlayer, {
            system: 'so_jingjizhuangbei',
            gear: ItemIndex.jingji,
          })
        : []),
    ]
  }
}

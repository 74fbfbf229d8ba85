// The player's items: receives them from the server, and offers their functions to other features.
import { ProtoId } from '../../../protocol/ids'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { features } from '../../core/features'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { fill } from '../../engine/needs'
import { type Container, itemManager } from '../../needs/itemManager'
import { redPointManager } from '../../needs/redPointManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { isBetter } from '../offers/betterEquip'
import { wearOffered } from '../offers/offers'
import { HIDES_GAINS } from '../recycling/choices'
import { ItemIndex } from './ItemConst'
import { ItemManager } from './ItemManager'
import { forgetDay } from './itemChanges'
import { needFor } from './ours'
import type { Item } from './stock'
import { redBags } from './useItem'

const bus = EventUtils.instance
const manager = () => ItemManager.getInstance()
/** Other features hold items whose type they don't know, but got them from here. */
const asItem = (item: object): Item => item as Item

/** The id of the item in a slot; empty for an empty slot. */
const idAt = (container: Container, slot: number): string => {
  const index = typeof container === 'number' ? container : ItemIndex[container]
  return ItemManager.getItemInfo(slot, index)?.id ?? ''
}

export default feature({
  fills: [
    fill(itemManager, {
      // rows and names
      getCfgById: ItemManager.getCfgById,
      isEquipment: ItemManager.isEquipment,
      getItemName: ItemManager.getItemName,
      getItemColor: ItemManager.getItemColor,
      getItemIcon: ItemManager.getItemIcon,
      getItemConfigEffecyById: ItemManager.getItemConfigEffecyById,
      getItemRichName: ItemManager.getItemRichName,
      getShenZhuangRichName: ItemManager.getShenZhuangRichName,

      // the player's items
      idInSlot: idAt,
      getItemInfoById: id => ItemManager.getItemInfoById(id),
      getItemInfoByRealId: realId => ItemManager.getItemInfoByRealId(realId),
      getItemsInfo: () => ItemManager.getItemsInfo(),
      getAllItemCountById: id => ItemManager.getAllItemCountById(id),
      needFor,
      getItemCountByIndex: () => ItemManager.getItemCountByIndex(),
      hidesBinding: container => [ItemIndex.equip, ItemIndex.shenzhuang].includes(container),

      // actions
      // the window of offers calls this: if the connection breaks before the answer, the piece is offered again
      putOnEquip: item => wearOffered(asItem(item)),
      takeOffEquip: item => ItemManager.takeOffEquip(asItem(item)),
      movePosition: (item, container, slot) => ItemManager.movePosition(asItem(item), container, slot),
      dropDelete: (item, how) => ItemManager.dropDelete(asItem(item), how),
      useItem: (item, count) => ItemManager.useItem(asItem(item), { count }),
      useItemById: id => ItemManager.useItemById(id),
      try2UseItemById: id => ItemManager.try2UseItemById(String(id)),
      checkAutoUseExp: ItemManager.checkAutoUseExp,
      checkIsRechargeRedBag: ItemManager.checkIsRechargeRedBag,
      expectRedBags: (stacks, worth) =>
        void Object.assign(redBags, { rechargerRedBag_num: stacks, rechargerRedBag_count: worth }),

      // offers of new items
      checkItemUseByType: ItemManager.checkItemUseByType,
      testBetterWearEquip: item => isBetter(ItemManager.testBetterWearEquip(asItem(item))),
      showNext2UseItemOrEquip: () => void manager().showNext2UseItemOrEquip(),
      clearPopList: ItemManager.clearPopList,
    }),
  ],

  prepared: message => manager().setItemUserInfo(message),
  record: () => NetAPI.sendMsg(ProtoId.C_507),
  ready: () => features.whenLoaded(ItemManager.checkRecycleEquip),
  newDay: forgetDay,
  ended: ItemManager.destroyInstance,

  messages: { [ProtoId.S_553]: message => manager().doWearAndTakeOffCloth(message) },
  results: {
    [ProtoId.S_507](result, message) {
      if (result !== 0) return
      manager().initItemInfo(message)
      bus.emit(EventType.WEIDUI_CHANGE, message?.packageItems.map(({ type }) => type) ?? [])
      bus.emit(EventType.ITEM_CHANGE)
      redPointManager.checkAll()
    },
    [ProtoId.S_505](result, message) {
      if (result === 0) manager().itemChange(message)
    },
    [ProtoId.S_555](result, message) {
      if (result !== 0) return
      bus.emit(EventType.RECYCLE_SUCCESSFUL)
      const isHidden = UserConfigManager.getRuntimeConfig(HIDES_GAINS, 0) === 1
      if (!ConfigAPI.isInBackground && !isHidden)
        UIManager.instance?.showPanel(PANEL_ID.RecyleSuccessPanel, message)
    },
  },
})

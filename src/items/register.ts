import { MagicManager } from '../core/MagicManager'
import { type Container, itemManager as texts } from '../core/needs'
import { itemManager as settings } from '../core/needs.config'
import { itemManager as messages } from '../core/needs.handlers'
import { itemManager as keys } from '../core/needs.keys'
import { clientReady, sceneEnd } from '../core/needs.start'
import { fill } from '../engine/needs'
import { items } from '../ui/needs'
import { magicManager, itemManager as notices, storageView } from '../ui/needs.notices'
import { itemManager as offers } from '../ui/needs.offers'
import { itemManager as drops } from '../world/needs'
import { itemManager as plates } from '../world/needs.entities'
import { isBetter } from './betterEquip'
import { ItemIndex } from './ItemConst'
import { ItemManager } from './ItemManager'
import { movesByTap } from './itemMenus'
import type { Item } from './stock'
import { redBags } from './useItem'

const manager = () => ItemManager.getInstance()
/** Rooms below handle records that they got from here, whose type they don't know. */
const own = (item: object): Item => item as Item

// ---- the server's messages, the start and the end ----

fill(messages, {
  setItemUserInfo: message => manager().setItemUserInfo(message),
  initItemInfo: message => manager().initItemInfo(message),
  itemChange: message => manager().itemChange(message),
  doWearAndTakeOffCloth: message => manager().doWearAndTakeOffCloth(message),
})
fill(clientReady, { ItemManager: ItemManager.checkRecycleEquip })
fill(sceneEnd, { ItemManager: ItemManager.destroyInstance })

// ---- names, rows, what lies where ----

const idAt = (container: Container, slot: number): string => {
  const index = typeof container === 'number' ? container : ItemIndex[container]
  return ItemManager.getItemInfo(slot, index)?.id ?? ''
}
fill(texts, {
  getItemRichName: (id, asLink, byOwnership) => ItemManager.getItemRichName(id, asLink, byOwnership),
  getShenZhuangRichName: (id, realId, playerId, asLink) =>
    ItemManager.getShenZhuangRichName(id, realId, playerId, asLink) ?? '',
  idInSlot: idAt,
  getItemInfoById: id => ItemManager.getItemInfoById(id),
})
fill(settings, {
  getCfgById: ItemManager.getCfgById,
  checkAutoUseExp: ItemManager.checkAutoUseExp,
  lingBaoLv: slot => ItemManager.getItemInfo(Number(slot), ItemIndex.lingbao)?.lv,
})
fill(drops, {
  getCfgById: ItemManager.getCfgById,
  getItemName: ItemManager.getItemName,
  getItemColor: ItemManager.getItemColor,
  checkItemUseByType: ItemManager.checkItemUseByType,
})
fill(plates, { getItemConfigEffecyById: ItemManager.getItemConfigEffecyById })
fill(notices, {
  getAllItemCountById: id => ItemManager.getAllItemCountById(id),
  getItemCountByIndex: () => ItemManager.getItemCountByIndex(),
  getItemIcon: ItemManager.getItemIcon,
  useItemById: id => ItemManager.useItemById(id),
})

fill(magicManager, {
  getCompareMagicAttr: MagicManager.getCompareMagicAttr,
  getMagicNameById: (id, job) => MagicManager.getMagicNameById(id, job) ?? id,
  isShowMagicId: id => MagicManager.isShowMagicId(id),
})

// ---- what players do ----

/** The bags; in all other containers things are worn. */
const bags = [
  ...[ItemIndex.packge, ItemIndex.storage, ItemIndex.lieMingPackge, ItemIndex.mingGePackge],
  ...[ItemIndex.xunbaoBag, ItemIndex.baoJianBag, ItemIndex.qilingBag],
]
fill(items, {
  isEquipment: ItemManager.isEquipment,
  getCfgById: id => ItemManager.getCfgById(id) ?? null,
  putOnEquip: item => ItemManager.putOnEquip(own(item)),
  takeOffEquip: item => ItemManager.takeOffEquip(own(item)),
  movePosition: (item, container, slot) => ItemManager.movePosition(own(item), container, slot),
  dropDelete: ItemManager.dropDelete,
  isWornContainer: container => container >= 0 && !bags.includes(container),
})
fill(storageView, { toggleQuick: movesByTap })
fill(keys, {
  isEquipment: ItemManager.isEquipment,
  try2UseItemById: id => ItemManager.try2UseItemById(id),
})
fill(offers, {
  getItemName: ItemManager.getItemName,
  getItemInfoByRealId: realId => ItemManager.getItemInfoByRealId(realId),
  getItemsInfo: () => ItemManager.getItemsInfo(),
  testBetterWearEquip: item => isBetter(ItemManager.testBetterWearEquip(own(item))),
  checkIsRechargeRedBag: ItemManager.checkIsRechargeRedBag,
  useItem: (item, count) => ItemManager.useItem(own(item), count),
  expectRedBags: (stacks, worth) =>
    void Object.assign(redBags, { rechargerRedBag_num: stacks, rechargerRedBag_count: worth }),
  showNext2UseItemOrEquip: () => void manager().showNext2UseItemOrEquip(),
  clearPopList: ItemManager.clearPopList,
})

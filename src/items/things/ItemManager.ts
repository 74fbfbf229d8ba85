import * as better from '../offers/betterEquip'
import * as offers from '../offers/offers'
import { checkRecycleEquip } from '../recycling/automatic'
import * as changes from './itemChanges'
import * as moves from './moveItems'
import * as names from './names'
import * as queries from './queries'
import * as rows from './rows'
import * as rules from './rules'
import * as sizes from './stock'
import { type Slots, stock } from './stock'
import * as use from './useItem'
import { doWearAndTakeOffCloth } from './wornLook'

/**
 * All functions around the player's items in one place, for callers in other features: queries, moves and uses. The
 * container is the bag unless another is given. `ITEM_CHANGE` reports each change that the server makes.
 */
export class ItemManager {
  static #instance: ItemManager | null = null
  static getInstance(): ItemManager {
    return (ItemManager.#instance ??= new ItemManager())
  }
  /** Forgets all items when the player leaves the main scene. */
  static destroyInstance(): void {
    stock.clear()
    offers.clearOffers()
    ItemManager.#instance = null
  }

  // ---- the data from the server ----

  get itemsInfo(): readonly (Slots | undefined)[] {
    return stock.itemsInfo
  }
  get bagItemNums(): number {
    return stock.bagItemNums
  }
  get itemTypeUseCount(): Readonly<Record<number, number>> {
    return stock.itemTypeUseCount
  }
  get itemUseCountMap(): Readonly<Record<string, number>> {
    return stock.itemUseCountMap
  }
  readonly setItemUserInfo = changes.setItemUserInfo
  readonly initItemInfo = changes.initItemInfo
  readonly itemChange = changes.itemChange
  readonly setItemInfo = changes.setItemInfo
  readonly doWearAndTakeOffCloth = doWearAndTakeOffCloth

  // ---- rows and names ----

  static readonly isEquipment = rows.isEquipment
  static readonly getCfgById = rows.getCfgById
  static readonly getItemConfigById = rows.getItemConfigById
  static readonly getEquipConfigById = rows.getEquipConfigById
  static readonly getItemConfigByIdAndType = rows.getItemConfigByIdAndType
  static readonly getItemName = rows.getItemName
  static readonly getItemRichName = names.getItemRichName
  static readonly getShenZhuangRichName = names.getShenZhuangRichName
  static readonly formatCostToRichText = names.formatCostToRichText
  static readonly getItemColor = names.getItemColor
  static readonly getItemIcon = rows.getItemIcon
  static readonly getItemConfigEffecyById = rows.getItemConfigEffecyById
  static readonly getResId = rows.getResId
  static readonly getItemsByStr = rows.getItemsByStr
  static readonly getValyeByJob = rows.getValyeByJob
  static readonly isXingXiuWeijianding = rows.isXingXiuWeijianding
  static readonly isVirtualItem = rows.isVirtualItem
  static readonly isAutoUseDan = rows.isAutoUseDan
  static readonly checkIsRechargeRedBag = rows.checkIsRechargeRedBag
  static readonly checkIsHaveTitle = rows.checkIsHaveTitle

  // ---- sizes ----

  static readonly getCountByIndexX = sizes.getCountByIndexX
  static readonly expandStorage = sizes.expandStorage
  static readonly getBagMaxCount = sizes.getBagMaxCount
  static readonly getBagMaxCount_Top = sizes.getBagMaxCount_Top
  static readonly getStorageMax = sizes.getStorageMax
  static readonly getStorageMaxCount_Top = sizes.getStorageMaxCount_Top
  static readonly getstorePageNums = sizes.getstorePageNums
  static readonly getLeftBagNum = sizes.getLeftBagNum
  static getBagCount(): number {
    return stock.bagItemNums
  }
  static isBagFull(): boolean {
    return sizes.getLeftBagNum() <= 0
  }

  // ---- queries ----

  static readonly getItemsInfo = queries.getItemsInfo
  static readonly getRealItems = queries.getRealItems
  static readonly getItemInfo = queries.getItemInfo
  static readonly getItemInfoById = queries.getItemInfoById
  static readonly getAllItemInfoById = queries.getAllItemInfoById
  static readonly getItemInfoByRealId = queries.getItemInfoByRealId
  static readonly getItemBuildForPackById = queries.getItemBuildForPackById
  static readonly getAllItemCountById = queries.getAllItemCountById
  static readonly getShenZhuangCountByStar = queries.getShenZhuangCountByStar
  static readonly getItemCountByIndex = queries.getItemCountByIndex
  static readonly getItemsByItemType = queries.getItemsByItemType
  static readonly getEmptyIndex = queries.getEmptyIndex
  static readonly getAllEquipsToWear = queries.getAllEquipsToWear
  static readonly checkItemEnough = queries.checkItemEnough
  static readonly checkItemsIsEnough = queries.checkItemsIsEnough
  static readonly formatGoodsConst = queries.formatGoodsConst
  static readonly getEquipMagicsByMagicType = queries.getEquipMagicsByMagicType
  static readonly getGemItemByTypes = queries.getGemItemByTypes
  static readonly getGemItemByType = queries.getGemItemByType
  static readonly isShowRed = rules.isShowRed
  static readonly canUseBook = rules.canUseBook
  static readonly checkCanPutOn = rules.checkCanPutOn
  static readonly checkSpecialPutOnCdt = rules.checkSpecialPutOnCdt
  static readonly testBetterWearEquip = better.testBetterWearEquip

  // ---- actions ----

  static readonly useItem = use.useItem
  static readonly sendUseItem = use.sendUseItem
  static readonly try2UseItem = use.try2UseItem
  static readonly try2UseItemById = use.try2UseItemById
  static readonly useItemById = use.useItemById
  static readonly checkCanUseItem = use.checkCanUseItem
  static readonly putOnEquip = moves.putOnEquip
  static readonly takeOffEquip = moves.takeOffEquip
  static readonly movePosition = moves.movePosition
  static readonly itemSplit = moves.itemSplit
  static readonly dropDelete = moves.dropDelete
  static readonly sendDelItem = moves.sendDelItem
  static readonly sendDestroyItem = moves.sendDestroyItem
  static readonly checkRecycleEquip = checkRecycleEquip

  // ---- offers of new items ----

  readonly getNewItem = offers.getNewItem
  readonly addEquip2Use = offers.addEquip2Use
  readonly checkItemCanPop = offers.checkItemCanPop
  readonly addItem2Use = offers.addItem2Use
  readonly showNext2UseItemOrEquip = offers.showNext2UseItemOrEquip
  readonly addDelayUseItem = offers.addDelayUseItem
  readonly removeDelayUseItem = offers.removeDelayUseItem
  readonly isDelayShowItemUse = offers.isDelayShowItemUse
  readonly setDelayUseItemStatus = offers.setDelayUseItemStatus
  static readonly clearPopList = offers.clearPopList
  static readonly refreshBag = offers.refreshBag
  static readonly checkItemUseByType = offers.checkItemUseByType
  static readonly checkAutoUseExp = offers.checkAutoUseExp
}

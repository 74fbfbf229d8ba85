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
 * container is the bag unless another is given. `ITEM_CHANGE` reports each change that the server makes. Static or not,
 * all functions work on the same `stock`.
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
  /** Enters how often the player has used the items with a limit. */
  readonly setItemUserInfo = changes.setItemUserInfo
  /** Enters the full lists of some containers. */
  readonly initItemInfo = changes.initItemInfo
  /** Enters the changes of some items, and reports them. */
  readonly itemChange = changes.itemChange
  /** Enters the item of a slot, and redraws the player's figure if it shows that slot. */
  readonly setItemInfo = changes.setItemInfo
  /** Shows that another player has changed his clothes. */
  readonly doWearAndTakeOffCloth = doWearAndTakeOffCloth

  // ---- rows and names ----

  static readonly isEquipment = rows.isEquipment
  /** The row of an item or a piece of equipment. */
  static readonly getCfgById = rows.getCfgById
  /** The row of an item that should exist: a missing one is logged. */
  static readonly getItemConfigById = rows.getItemConfigById
  static readonly getEquipConfigById = rows.getEquipConfigById
  /** The row by an exact id: a "_" before it counts. */
  static readonly getItemConfigByIdAndType = rows.getItemConfigByIdAndType
  /** The name for the player's profession; "id" for an unknown item. */
  static readonly getItemName = rows.getItemName
  /** An item's name in its colour. The id may be followed by a count: "290001,3". */
  static readonly getItemRichName = names.getItemRichName
  /** The name of another player's piece, as a link that asks the server for its details. */
  static readonly getShenZhuangRichName = names.getShenZhuangRichName
  /** The names of the items that something costs, with their counts. */
  static readonly formatCostToRichText = names.formatCostToRichText
  static readonly getItemColor = names.getItemColor
  static readonly getItemIcon = rows.getItemIcon
  /** The effect that is shown in place of the icon; 0 for none. */
  static readonly getItemConfigEffecyById = rows.getItemConfigEffecyById
  /** The model of a worn piece: the player's, or that for another gender and job. */
  static readonly getResId = rows.getResId
  /** The ids for the player's profession: "a,b#c,d#e,f", or "a,b" for all professions. */
  static readonly getItemsByStr = rows.getItemsByStr
  /** The part of a text for a profession; the whole text if it has only one part. */
  static readonly getValyeByJob = rows.getValyeByJob
  /** Whether the piece is a dusty star piece (星宿): the player has to appraise it to see what it is. */
  static readonly isXingXiuWeijianding = rows.isXingXiuWeijianding
  /** Whether the item takes no place in the bag. */
  static readonly isVirtualItem = rows.isVirtualItem
  /** Whether the item is an experience pill, by its `typeTwo`. */
  static readonly isAutoUseDan = rows.isAutoUseDan
  /** Whether the item is a red packet that counts as a recharge. */
  static readonly checkIsRechargeRedBag = rows.checkIsRechargeRedBag
  /** Whether the player already has the look that the item gives; undefined for items that give none. */
  static readonly checkIsHaveTitle = rows.checkIsHaveTitle

  // ---- sizes ----

  /** The slots with which a container starts; 0 for those that grow as items arrive. */
  static readonly getCountByIndexX = sizes.getCountByIndexX
  /** Makes the client's list of the storage as long as the storage is now. */
  static readonly expandStorage = sizes.expandStorage
  /** The slots that the player's bag has now. */
  static readonly getBagMaxCount = sizes.getBagMaxCount
  /** The slots of the largest bag. */
  static readonly getBagMaxCount_Top = sizes.getBagMaxCount_Top
  /** The slots that the player's storage has now. */
  static readonly getStorageMax = sizes.getStorageMax
  /** The slots of the largest storage. */
  static readonly getStorageMaxCount_Top = sizes.getStorageMaxCount_Top
  /** The slots on a page of the storage. */
  static readonly getstorePageNums = sizes.getstorePageNums
  /** The free slots of the bag. */
  static readonly getLeftBagNum = sizes.getLeftBagNum
  /** The number of filled slots of the bag. */
  static getBagCount(): number {
    return stock.bagItemNums
  }
  static isBagFull(): boolean {
    return sizes.getLeftBagNum() <= 0
  }

  // ---- queries ----

  /** The slots of a container, with null for an empty one. */
  static readonly getItemsInfo = queries.getItemsInfo
  /** The stacks in a container, without its empty slots. */
  static readonly getRealItems = queries.getRealItems
  /** The stack in a slot. */
  static readonly getItemInfo = queries.getItemInfo
  /** The first stack of an item. */
  static readonly getItemInfoById = queries.getItemInfoById
  /** All stacks of an item; undefined if there are none. */
  static readonly getAllItemInfoById = queries.getAllItemInfoById
  /** The stack with this `realId`, which is unique. */
  static readonly getItemInfoByRealId = queries.getItemInfoByRealId
  /** The first stack in the bag with exactly this id: unlike in other queries a "_" counts. */
  static readonly getItemBuildForPackById = queries.getItemBuildForPackById
  /** How many items of a kind there are in a container. */
  static readonly getAllItemCountById = queries.getAllItemCountById
  /** How many divine pieces (神装) of a kind have this number of stars. */
  static readonly getShenZhuangCountByStar = queries.getShenZhuangCountByStar
  /** The number of filled slots. */
  static readonly getItemCountByIndex = queries.getItemCountByIndex
  /** The stacks of equipment, or those of all other items. */
  static readonly getItemsByItemType = queries.getItemsByItemType
  /** The first free slot; -1 if there is none. */
  static readonly getEmptyIndex = queries.getEmptyIndex
  /** The ordinary pieces that the player wears. */
  static readonly getAllEquipsToWear = queries.getAllEquipsToWear
  static readonly checkItemEnough = queries.checkItemEnough
  /** Whether the bag holds all items of a price; undefined without a price. */
  static readonly checkItemsIsEnough = queries.checkItemsIsEnough
  /** Joins each id with the count at the same position; undefined without any ids. */
  static readonly formatGoodsConst = queries.formatGoodsConst
  /** The random attributes of a piece that have one origin. */
  static readonly getEquipMagicsByMagicType = queries.getEquipMagicsByMagicType
  /** The gems in the bag of some types that fit the equipment of a container. */
  static readonly getGemItemByTypes = queries.getGemItemByTypes
  static readonly getGemItemByType = queries.getGemItemByType
  /** Whether the item has a red dot: the player can use it now. Equipment never has one. */
  static readonly isShowRed = rules.isShowRed
  /** False for a skill book that would do nothing for the player. */
  static readonly canUseBook = rules.canUseBook
  /** Whether the player meets the piece's special condition, if it has one. */
  static readonly checkCanPutOn = rules.checkCanPutOn
  /** The text of that condition, green if it is met and red if not. */
  static readonly checkSpecialPutOnCdt = rules.checkSpecialPutOnCdt
  /** Compares a piece, or any piece with that id, with what is worn in its slot. `Verdict` explains the result. */
  static readonly testBetterWearEquip = better.testBetterWearEquip

  // ---- actions ----

  /** Uses an item, or tells the player why he can't. */
  static readonly useItem = use.useItem
  /** Uses one item of a stack, without the checks and questions of `useItem`. */
  static readonly sendUseItem = use.sendUseItem
  /** Uses an item as the player asked for it, even one that teleports. */
  static readonly try2UseItem = use.try2UseItem
  /** The same as `try2UseItem` for the first item with the id. */
  static readonly try2UseItemById = use.try2UseItemById
  /** Uses the first item with the id. */
  static readonly useItemById = use.useItemById
  /** Why the item can't be used; undefined if it can. */
  static readonly checkCanUseItem = use.checkCanUseItem
  /** Wears a piece. One of divine authority (神权) opens its own window instead. */
  static readonly putOnEquip = moves.putOnEquip
  static readonly takeOffEquip = moves.takeOffEquip
  /** Moves an item to a slot, or to the first free one. */
  static readonly movePosition = moves.movePosition
  /** Splits some items off a stack. */
  static readonly itemSplit = moves.itemSplit
  /** Throws an item away, after a question if it is bound, rare or equipment. */
  static readonly dropDelete = moves.dropDelete
  /** Throws items away without a question. */
  static readonly sendDelItem = moves.sendDelItem
  /** Destroys items for good, without a question. */
  static readonly sendDestroyItem = moves.sendDestroyItem
  /** Recycles gear automatically if the bag is nearly full, and the player wants that. */
  static readonly checkRecycleEquip = checkRecycleEquip

  // ---- offers of new items ----

  /** Reports an item that has arrived, and uses it at once if the settings say so for pills. True if used. */
  readonly getNewItem = offers.getNewItem
  /** Offers a piece of equipment if it is better than the worn one. */
  readonly addEquip2Use = offers.addEquip2Use
  /** Offers an item if its row in `ItemUseCfg` suits the player. */
  readonly checkItemCanPop = offers.checkItemCanPop
  /** Offers an item to use it. If the open offer shows it already, only the count is updated. */
  readonly addItem2Use = offers.addItem2Use
  /**
   * Shows the next offer and returns its item; false if there is none, true if another window is open, and undefined if
   * no waiting item can be offered now.
   */
  readonly showNext2UseItemOrEquip = offers.showNext2UseItemOrEquip
  /** Delays the report of a prize until its draw has been shown. */
  readonly addDelayUseItem = offers.addDelayUseItem
  /** Reports a prize now that its draw has been shown. */
  readonly removeDelayUseItem = offers.removeDelayUseItem
  /** Whether the item is a prize whose draw is still being shown. */
  readonly isDelayShowItemUse = offers.isDelayShowItemUse
  /** Marks a prize as arrived if the whole count has arrived. */
  readonly setDelayUseItemStatus = offers.setDelayUseItemStatus
  /** Forgets the waiting offers, but not the delayed prizes. */
  static readonly clearPopList = offers.clearPopList
  /** Offers all equipment in the bag that is better than the worn pieces. */
  static readonly refreshBag = offers.refreshBag
  /** Offers some items again: the occasion is 1 after a new level, 2 on another map. */
  static readonly checkItemUseByType = offers.checkItemUseByType
  /** Uses all experience pills in the bag. */
  static readonly checkAutoUseExp = offers.checkAutoUseExp
}

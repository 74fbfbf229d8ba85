// Queries for the player's items. The container is the bag unless another is given; ids may begin with "_" ("_290001").
import type { EquipMagicType } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { MyLog } from '../../core/MyLog'
import { ItemConst, ItemIndex, type ItemType } from './ItemConst'
import { getItemConfigByIdAndType, type Id, rowIdOf } from './rows'
import { getCountByIndexX, type Item, type Slots, stock } from './stock'

const { packge } = ItemIndex

/** The slots of a container, with null for an empty one. */
export const getItemsInfo = (container: number = packge): Slots => stock.itemsInfo[container] ?? []
/** The stacks in a container, without its empty slots. */
export const getRealItems = (container: number = packge): Item[] =>
  getItemsInfo(container).filter(item => item !== null)

/** The stack in a slot. */
export const getItemInfo = (slot: number, container: number = packge): Item | undefined =>
  getRealItems(container).find(item => item.currentIndexY === slot)
/** All stacks of an item in a container. */
function itemsOf(id: Id, container: number): Item[] {
  const kind = rowIdOf(id)
  return getItemsInfo(container).filter(item => item?.id === kind) as Item[]
}
/** The first stack of an item. */
export const getItemInfoById = (id: Id, container: number = packge): Item | undefined =>
  itemsOf(id, container)[0]
/** All stacks of an item; undefined if there are none. */
export function getAllItemInfoById(id: Id, container: number = packge): Item[] | undefined {
  const items = itemsOf(id, container)
  return items.length ? items : undefined
}
/** The stack with this `realId`, which is unique. */
export const getItemInfoByRealId = (realId: string, container: number = packge): Item | undefined =>
  getRealItems(container).find(item => item.realId === realId)
/** The stack as it is now. Windows and questions keep older records, which may have been moved or changed since. */
export const latest = ({ realId, currentIndexX }: Item): Item | undefined =>
  getItemInfoByRealId(realId, currentIndexX)
/** The first stack in the bag with exactly this id: unlike in other queries a "_" counts. */
export const getItemBuildForPackById = (id: Id): Item | undefined =>
  getRealItems().find(item => item.id === String(id))

const total = (items: readonly Item[]): number => items.reduce((sum, { count }) => sum + count, 0)

/** How many items of a kind there are in a container. */
export function getAllItemCountById(id: Id, container: number = packge): number {
  // young spirits are never in the bag
  return total(itemsOf(id, rowIdOf(id) === ItemConst.YOUNG_SPIRIT ? ItemIndex.qilingBag : container))
}
/** How many divine pieces (神装) of a kind have this number of stars. */
export const getShenZhuangCountByStar = (id: Id, star: number, container: number = packge): number =>
  total(itemsOf(id, container).filter(item => item.star === star))

/** The number of filled slots. For the bag it also corrects the running count `bagItemNums`. */
export function getItemCountByIndex(container: number = packge): number {
  const count = getRealItems(container).length
  if (container === packge) stock.bagItemNums = count
  return count
}
/** The stacks of equipment, or those of all other items. */
export const getItemsByItemType = (type: ItemType, container: number = packge): Item[] =>
  getRealItems(container).filter(item => getItemConfigByIdAndType(item.id, type))

/** The first free slot; -1 if there is none. Slots for which `isPromised` is true count as taken. */
export function getEmptyIndex(container: number = packge, isPromised = (_slot: number) => false): number {
  const slots = getItemsInfo(container)
  const size = getCountByIndexX(container) || slots.length
  for (let slot = 0; slot < size; slot++)
    if (!((slots[slot]?.count ?? 0) >= 1) && !isPromised(slot)) return slot
  return -1
}

/** The ordinary pieces that the player wears. */
export const getAllEquipsToWear = (): Item[] => getRealItems(ItemIndex.equip)

// ---- costs ----

export const checkItemEnough = (id: Id, count = 1): boolean => getAllItemCountById(id) >= count

/** Whether the bag holds all items of a price; undefined without a price. */
export function checkItemsIsEnough(costs?: readonly (readonly [Id, Id])[] | null): boolean | undefined {
  if (costs) return costs.every(([id, count]) => checkItemEnough(id, Number(count)))
  MyLog.log('消耗data为空')
  return undefined
}
/** Joins each id with the count at the same position; undefined without any ids. */
export const formatGoodsConst = <T>(
  ids: readonly Id[],
  counts: readonly T[],
): [Id, T | undefined][] | undefined => (ids.length ? ids.map((id, i) => [id, counts[i]]) : undefined)

// ---- attributes and gems ----

/** The random attributes of a piece that have one origin. */
export function getEquipMagicsByMagicType(
  item: Item,
  kind: EquipMagicType,
): [attributes: string[], amounts: string[]] {
  const magics = item.randomMagics.filter(({ type }) => type === Number(kind))
  return [magics.map(({ attribute }) => attribute), magics.map(({ amount }) => amount)]
}

/** The gems in the bag of some types that fit the equipment of a container; undefined before the bag has arrived. */
export function getGemItemByTypes(types: readonly number[], weiDu: number): Item[] | undefined {
  if (!stock.itemsInfo[packge]) return undefined
  return getRealItems().filter(({ id }) => {
    const gem = DataAPI.getGemData(id)
    return gem && types.includes(Number(gem.gemType)) && Number(gem.weiDu) === weiDu
  })
}
export const getGemItemByType = (type: number, weiDu: number): Item[] | undefined =>
  getGemItemByTypes([type], weiDu)

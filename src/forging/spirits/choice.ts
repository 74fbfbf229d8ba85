// Which spirits may go, and which go unless the player says otherwise.
import { COLOR_CONST } from '../../config/enums'
import { DUST, groupOf, YOUNG } from '../../cultivation/spirits/groups'
import { getQLCfgByItem } from '../../cultivation/spirits/spirits'
import { ItemIndex } from '../../items/things/ItemConst'
import { getItemInfo, getRealItems } from '../../items/things/queries'
import { getEquipConfigById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'

/** What recycling is paid in. */
export const CURRENCY = DUST

/** By the highest quality that is chosen with it. */
export const filters: readonly { name: string; color: string }[] = [
  { name: '未选择', color: COLOR_CONST.WHITE },
  { name: '绿色及以下', color: COLOR_CONST.GREEN },
  { name: '蓝色及以下', color: COLOR_CONST.BLUE },
  { name: '紫色及以下', color: COLOR_CONST.PURPLE },
  { name: '金色及以下', color: COLOR_CONST.YELLOW },
  { name: '橙色及以下', color: COLOR_CONST.ORANGE },
  { name: '红色及以下', color: COLOR_CONST.RED },
]

export const gainOf = (spirit: Item): number => Number(getQLCfgByItem(spirit)?.recycleItem?.[0]?.[1] ?? 0)
export const recyclable = (): Item[] =>
  getRealItems(ItemIndex.qilingBag).filter(spirit => getQLCfgByItem(spirit)?.recycleItem)

const qualityOf = ({ id }: Item): number => getEquipConfigById(id)?.quality ?? 0

/** It is better than one that is worn in its place, or nothing is; or its elders grow by it. */
export function isMissed(spirit: Item): boolean {
  if (spirit.id === YOUNG) return true
  const slot = getEquipConfigById(spirit.id)?.putSpace ?? -1
  return groupOf(slot).some(place => {
    const worn = getItemInfo(place, ItemIndex.qiling)
    return !worn || qualityOf(worn) < qualityOf(spirit)
  })
}
export const isChosen = (spirit: Item, highest: number): boolean =>
  qualityOf(spirit) <= highest && !isMissed(spirit)

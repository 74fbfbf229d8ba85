// Which spirits (器灵) can be recycled, and which are chosen for it by default.
import { COLOR_CONST } from '../../config/enums'
import { groupOf, YOUNG } from '../../cultivation/spirits/groups'
import { getQLCfgByItem } from '../../cultivation/spirits/spirits'
import { ItemIndex } from '../../items/things/ItemConst'
import { getItemInfo, getRealItems } from '../../items/things/queries'
import { getEquipConfigById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'

/**
 * The choices of the filter. The index is the highest quality that is chosen. The first one chooses none, because no
 * spirit has the quality 0 (white).
 */
export const filters: readonly { name: string; color: string }[] = [
  { name: '未选择', color: COLOR_CONST.WHITE },
  { name: '绿色及以下', color: COLOR_CONST.GREEN },
  { name: '蓝色及以下', color: COLOR_CONST.BLUE },
  { name: '紫色及以下', color: COLOR_CONST.PURPLE },
  { name: '金色及以下', color: COLOR_CONST.YELLOW },
  { name: '橙色及以下', color: COLOR_CONST.ORANGE },
  { name: '红色及以下', color: COLOR_CONST.RED },
]

/** How much dust a spirit gives. */
export const gainOf = (spirit: Item): number => Number(getQLCfgByItem(spirit)?.recycleItem?.[0]?.[1] ?? 0)
export const recyclable = (): Item[] =>
  getRealItems(ItemIndex.qilingBag).filter(spirit => getQLCfgByItem(spirit)?.recycleItem)

const qualityOf = ({ id }: Item): number => getEquipConfigById(id)?.quality ?? 0

/**
 * Whether the player would miss the spirit: it is better than a worn one, a slot for it is empty, or others need it to
 * grow.
 */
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

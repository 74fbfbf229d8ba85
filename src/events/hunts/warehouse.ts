// The warehouse of the treasure hunts, and the contents of the fated box.
import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { isForPacket, isUseful } from '../../items/recycling/parting'
import { ItemIndex } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import { getCfgById, getEquipConfigById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import type { BoxPrizeRow } from './tables'

const constant = (key: string): string =>
  String(DataManager.getData('TianMingBaoXiaConstCfg', key)?.value ?? '')

/** The value of one hunt in a constant like "hunt:value;hunt:value". */
export function valueFor(hunt: string, key: string): string {
  const entry = constant(key)
    .split(';')
    .find(part => part.split(':')[0] === hunt)
  return entry?.split(':')[1] ?? ''
}

/** The item that pays for a draw from the fated box, and its price in charms. */
export const keyOfBox = (): { id: string; price: number } => ({
  id: constant('costitem'),
  price: Number(constant('costGold')),
})
export const warehouseSlots = (): number => Number(constant('xunBaoBack'))

/**
 * The gear in the warehouse that can be recycled: for players reborn at most `rebirths` times, not better than the
 * player's own gear, and not usable for a red packet.
 */
export const recyclableGear = (rebirths: number): Item[] =>
  ItemManager.getRealItems(ItemIndex.xunbaoBag).filter(item => {
    const row = getCfgById(item.id)
    if (row?.typeMain !== ItemIndex.equip) return false
    return (getEquipConfigById(item.id)?.needZSLv ?? 0) <= rebirths && !isUseful(item) && !isForPacket(item)
  })

type BoxState = Message<'TianMingBaoXiaPanelResp'>
/** An item of the box. */
export interface BoxLine {
  itemId: string
  /** The number of pieces in a full box. */
  itemCount: number
  /** The number of pieces that the player has drawn. */
  got: number
  /** Its slot on the page; the final prize is in slot 0. */
  place: number
}

/** The contents of the box. Rows with the same item are added up. */
export function boxLinesOf(hunt: string, { openDay, items }: BoxState): BoxLine[] {
  const isInBox = (row: BoxPrizeRow) => {
    const [first = 0, last = 0] = row.openDay.split('-').map(Number)
    return row.kaiFuActivityId === hunt && first <= openDay && openDay <= last
  }
  const countDrawn = (id: string) => items.reduce((sum, item) => sum + (item.id === id ? item.count : 0), 0)
  const lines = new Map<string, BoxLine>()
  const contents = (DataManager.getDatas('TianMingBaoXiaRewardCfg') ?? []).filter(isInBox)
  for (const { itemId, itemCount, paixu } of contents) {
    const line = lines.get(itemId) ?? { itemId, itemCount: 0, got: countDrawn(itemId), place: paixu }
    line.itemCount += itemCount
    lines.set(itemId, line)
  }
  if (!lines.size) return []
  const [finalPrize = '', count = 0] = valueFor(hunt, 'lastItems').split(',')
  const finalLine = { itemId: finalPrize, itemCount: Number(count), got: countDrawn(finalPrize), place: 0 }
  return [finalLine, ...lines.values()]
}

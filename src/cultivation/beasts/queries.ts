import { holds, type Id, rows, withItem } from '../../core/rowQueries'
import { itemManager } from '../../needs/itemManager'

export function getShengShouCfgByItemId(itemId: Id) {
  return withItem('ShengShouSuitCfg', itemId)
}
export function getWuShengCfgByItemId(itemId: Id) {
  return withItem('WuShengSultCfg', itemId)
}
/** The spirit-treasure suit of the item's slot at the lowest level worn, once all its slots are filled. */
export function getLingBaoSuitDataByItemIds(item: { putSpace?: Id }) {
  const slot = String(item.putSpace)
  const suits = rows('EquipBaseSuitCfg').filter(row => holds(row, 'buwei', slot))
  const levels = ((suits[0]?.buwei ?? []) as string[]).map(place => itemManager.lingBaoLv(place))
  if (!levels.every(level => level !== undefined)) return undefined
  return suits.find(row => Number(row.equipLevel) === Math.min(...levels))
}

import { COLOR_CONST } from '../../config/enums'
import type { FamilyShopRow } from './tables'

/** The number for goods without a limit. */
const UNLIMITED = 999

/**
 * How often the player can still buy an item, and the shop's text for that. A daily limit comes before a lifetime
 * limit.
 */
export function limitOf(
  { everyCount = 0, liftCount = 0 }: FamilyShopRow,
  bought: number,
): { left: number; text: string; color: string } {
  const limit = everyCount > 0 ? everyCount : liftCount
  if (limit <= 0) return { left: UNLIMITED, text: '不限购', color: COLOR_CONST.TITLE }
  const left = Math.max(0, limit - bought)
  if (!left)
    return {
      left,
      color: COLOR_CONST.RED,
      text: everyCount > 0 ? '限购次数已达上限' : '终身次数达到上限',
    }
  const caption = everyCount > 0 ? '今日限购：' : '终身限购：'
  return { left, text: `${caption}${left}/${limit}`, color: COLOR_CONST.TITLE }
}

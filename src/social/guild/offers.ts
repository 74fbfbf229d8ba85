import { COLOR_CONST } from '../../config/enums'
import type { FamilyShopRow } from './tables'

/** As if there were no end. */
const UNLIMITED = 999

/** How often the player may still buy it, and how the shop says so. A daily limit goes before one for good. */
export function limitOf(
  { everyCount = 0, liftCount = 0 }: FamilyShopRow,
  bought: number,
): { left: number; text: string; color: string } {
  const most = everyCount > 0 ? everyCount : liftCount
  if (most <= 0) return { left: UNLIMITED, text: '不限购', color: COLOR_CONST.TITLE }
  const left = Math.max(0, most - bought)
  if (!left)
    return {
      left,
      color: COLOR_CONST.RED,
      text: everyCount > 0 ? '限购次数已达上限' : '终身次数达到上限',
    }
  const words = everyCount > 0 ? '今日限购：' : '终身限购：'
  return { left, text: `${words}${left}/${most}`, color: COLOR_CONST.TITLE }
}

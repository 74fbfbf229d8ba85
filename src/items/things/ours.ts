// What the player has for good: another one is of no use to him.
import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { skillManager } from '../../needs/skillManager'
import { isOneEnough, isOwnedBy, type Owner } from './owned'
import { getAllItemCountById } from './queries'
import { getItemName, type Id, itemRow } from './rows'
import { isBound } from './rules'
import {
  getBagMaxCount,
  getBagMaxCount_Top,
  getStorageMax,
  getStorageMaxCount_Top,
  type ShownItem,
} from './stock'

const self = () => GameAPI.selfData

const isForGood = (piece: { invaildTime: number } | undefined): boolean =>
  piece !== undefined && !(piece.invaildTime > 0)
const ours: Owner = {
  get job() {
    return self()?.job ?? 0
  },
  hasFashion: id => isForGood(self()?.getFashion(id)),
  hasTitle: id => isForGood(self()?.getTitle(id)),
  hasPet: id => self()?.clothesPetList.includes(Number(id)) ?? false,
  hasSkill: id => skillManager.getSkill(id) !== undefined,
  hasReached(use, level) {
    const { wingStar = 0, fabaoStar = 0 } = self() ?? {}
    const value = (att: ATT) => Number(GameAPI.getPlayerValue(att) ?? 0)
    switch (use) {
      case 'M_WingZhiSheng':
        return wingStar >= level
      case 'M_FaBaoZhiSheng':
        return fabaoStar >= level
      case 'M_ZuJiZhiSheng':
        return value(ATT.net_zuJiLevel) >= level
      case 'M_YuanShenZhiSheng':
        return value(ATT.net_yuanshen_lv) >= level
      case 'M_AddPackage':
        return getBagMaxCount() >= getBagMaxCount_Top()
      case 'M_AddStorage':
        return getStorageMax() >= getStorageMaxCount_Top()
      default:
        return false
    }
  },
}
/** The player has all that the thing could bring. */
export const isOwned = (id: Id): boolean => self() !== undefined && isOwnedBy(ours, itemRow(id))

/** Nothing of it would be of use: the server refuses to sell it. */
export function isNeedless(goods: Iterable<Id>): boolean {
  const ids = [...goods]
  const isThere = (id: Id) => {
    const row = itemRow(id)
    return row !== undefined && isOneEnough(row) && getAllItemCountById(id) > 0
  }
  return ids.length > 0 && ids.every(id => isOwned(id) || isThere(id))
}

/** What its tip says of a thing that the player has for good; nothing of others. */
export function ownedText(item: ShownItem): string {
  const { instead, canUse } = itemRow(item.id) ?? {}
  if (!isOwned(item.id)) return ''
  // one that lies in the bag already may only be there to be passed on
  if (!instead || !isBound(item) || (item.realId && canUse === 0)) return '您已拥有，无法再次使用'
  return `您已拥有，${item.realId ? '使用后' : '再次获得时'}化为${getItemName(instead[0])}×${instead[1]}`
}

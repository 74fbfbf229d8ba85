// The surprise offers (限时惊喜), which last for a short time.
import type { ReplyOf, TimeLimit } from '../../../protocol/codec'
import type { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { caches } from '../checks/caches'
import { offerWindow } from './offerWindow'

const SYSTEM = 'so_xianshifuli'
/**
 * How a player gets a gift, the `get` of its row: by a recharge, for coins, or for charms. Gifts for real money (4)
 * never light the red dot.
 */
const [RECHARGE, COINS, CHARMS] = [1, 2, 3]
/** The `status` of a gift after the player has recharged enough for it. */
const CAN_CLAIM = 1

/** The id of the offer that the window shows first. */
const selectedGift = (gifts: TimeLimit[]) => gifts.find(({ select }) => select === 1)?.giftId

/** Whether the first offers have appeared, or the window would show another one first. */
function giftsChanged(before: TimeLimit[] | null, now: TimeLimit[]): boolean {
  // the first list after a login has no new offers
  if (!before || !now.length) return false
  if (!before.length) return true
  const selectedBefore = selectedGift(before)
  const selectedNow = selectedGift(now)
  return selectedBefore !== undefined && selectedNow !== undefined && selectedBefore !== selectedNow
}

/** Handles the list of all current offers. */
export function showGifts(result: number, message: ReplyOf<ProtoId.S_228> | undefined): void {
  MyLog.log('限时惊喜:', JSON.stringify(message))
  if (result !== 0) return
  const gifts = message?.timeLimit ?? []
  // the message has the remaining seconds; the cache has the end by the client's clock, in ms
  for (const gift of gifts) gift.times = ServerTimeUtils.clientTime + 1000 * gift.times
  const hasNewOffers = giftsChanged(caches.xianShiJingXi_list, gifts)
  caches.xianShiJingXi_list = gifts
  if (gifts.length) checkShowXSFL(hasNewOffers)
  else if (message) SysOpenManager.instance.sysClose(SYSTEM)
  EventUtils.instance.emit(EventType.EVENT_XIANSHIJINGXI, message)
}

/** Whether the player can claim a gift, or has enough coins or charms for it. */
export function checkGiftRed({ giftId, status }: TimeLimit): boolean {
  const { get, getPar } = DataManager.getData('TimeLimitGiftCfg', giftId) ?? {}
  const { allMoney: coins, allGold: charms } = GameAPI.me
  if (get === RECHARGE) return status === CAN_CLAIM
  const price = Number(getPar)
  return (get === COINS && coins >= price) || (get === CHARMS && charms >= price)
}
/** Whether there are offers. True until the server has sent the list. */
export const mayHaveGifts = (): boolean => caches.xianShiJingXi_list?.length !== 0
/** Whether the player can get one of the gifts. */
export const hasGift = (): boolean => caches.xianShiJingXi_list?.some(checkGiftRed) ?? false

/**
 * Opens the window for new offers, and once for each gift that the player can get. The server also sends the list after
 * each payment, which doesn't open a window that the player has closed.
 */
function checkShowXSFL(hasNewOffers: boolean): void {
  const availableGifts = caches.xianShiJingXi_list?.filter(checkGiftRed).map(({ giftId }) => giftId) ?? []
  const hasNewGift = availableGifts.some(gift => !caches.shownGifts.includes(gift))
  /** Opens the window and, if a system is given, shows its button. */
  const openWindow = (system: string | null) => {
    const isOpening = offerWindow(system, PANEL_ID.XianShiJingXiPanel)
    if (isOpening) caches.shownGifts = availableGifts
    return isOpening
  }
  if (hasNewOffers && openWindow(SYSTEM)) return
  if (hasNewGift && SysOpenManager.instance.isOpenById(SYSTEM)) openWindow(null)
}

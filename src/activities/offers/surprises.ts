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
/** How a player gets a gift, the `get` of its row: by a recharge, for coins, or for charms. */
const [RECHARGE, COINS, CHARMS] = [1, 2, 3]

/** The id of the offer that the window shows first. */
const selectedGift = (gifts: TimeLimit[]) => gifts.find(({ select }) => select === 1)?.giftId

/** Whether the first offers have appeared, or another one is selected now. */
function giftsChanged(before: TimeLimit[] | null, now: TimeLimit[]): boolean {
  if (!before || !now.length) return false
  if (!before.length) return true
  const selectedBefore = selectedGift(before)
  const selectedNow = selectedGift(now)
  return selectedBefore !== undefined && selectedNow !== undefined && selectedBefore !== selectedNow
}

export function showGifts(result: number, message: ReplyOf<ProtoId.S_228> | undefined): void {
  MyLog.log('限时惊喜:', JSON.stringify(message))
  if (result !== 0) return
  const gifts = message?.timeLimit ?? []
  // the message has the remaining seconds; the cache has the end by the client's clock, in ms
  for (const gift of gifts) gift.times = ServerTimeUtils.clientTime + 1000 * gift.times
  const changed = giftsChanged(caches.xianShiJingXi_list, gifts)
  caches.xianShiJingXi_list = gifts
  if (gifts.length) checkShowXSFL(changed)
  else if (message) SysOpenManager.instance.sysClose(SYSTEM)
  EventUtils.instance.emit(EventType.EVENT_XIANSHIJINGXI, message)
}

/** Whether the player can claim a gift, or has enough coins or charms for it. */
export function checkGiftRed({ giftId, status }: TimeLimit): boolean {
  const { get, getPar } = DataManager.getData('TimeLimitGiftCfg', giftId) ?? {}
  const { allMoney, allGold } = GameAPI.me
  if (get === RECHARGE) return status === 1
  return (get === COINS && allMoney >= Number(getPar)) || (get === CHARMS && allGold >= Number(getPar))
}
/** Whether there are offers. True until the server has sent the list. */
export const mayHaveGifts = (): boolean => caches.xianShiJingXi_list?.length !== 0
export const hasGift = (): boolean => caches.xianShiJingXi_list?.some(checkGiftRed) ?? false

/**
 * Opens the window for new offers (`force`), and once for each gift that the player can get. The server sends the list
 * again after each payment, which doesn't open a window that the player has closed.
 */
function checkShowXSFL(force: boolean): void {
  const availableGifts = caches.xianShiJingXi_list?.filter(checkGiftRed).map(({ giftId }) => giftId) ?? []
  const hasNewGift = availableGifts.some(gift => !caches.shownGifts.includes(gift))
  const show = (system: string | null) => {
    const isOpening = offerWindow(system, PANEL_ID.XianShiJingXiPanel)
    if (isOpening) caches.shownGifts = availableGifts
    return isOpening
  }
  if (force && show(SYSTEM)) return
  if (hasNewGift && SysOpenManager.instance.isOpenById(SYSTEM)) show(null)
}

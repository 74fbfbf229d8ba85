// Offers that come and go.
import type { ReplyOf, TimeLimit } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { activeManager } from '../../needs/activeManager'

const bus = EventUtils.instance

const shownGift = (gifts: TimeLimit[]) => gifts.find(({ select }) => select === 1)?.giftId

/** The first gifts have come, or another one is shown first. */
function giftsChanged(before: TimeLimit[] | undefined, now: TimeLimit[]): boolean {
  if (!before || !now.length) return false
  if (!before.length) return true
  const [old, next] = [shownGift(before), shownGift(now)]
  return old !== undefined && next !== undefined && old !== next
}

function showGifts(result: number, message: ReplyOf<ProtoId.S_228> | undefined): void {
  MyLog.log('限时惊喜:', JSON.stringify(message))
  if (result !== 0) return
  const gifts = message?.timeLimit ?? []
  // they arrive with the seconds left and are kept with the moment they end
  for (const gift of gifts) gift.times = ServerTimeUtils.clientTime + 1000 * gift.times
  const changed = giftsChanged(activeManager.getXianShiJingXi(), gifts)
  activeManager.setXianShiJingXi(gifts)
  if (gifts.length) activeManager.checkShowXSFL(changed)
  else if (message) SysOpenManager.instance.sysClose('so_xianshifuli')
  bus.emit(EventType.EVENT_XIANSHIJINGXI, message)
}

/** The offer of hidden weapons. */
function showWeapons(result: number, offer: ReplyOf<ProtoId.S_263> | undefined): void {
  MyLog.log('暗器福利:', JSON.stringify(offer))
  if (result !== 0 || !offer) return
  const self = GameAPI.selfData
  if (offer.strValue && self) {
    const offers = self.timeLimitAnQiInfos
    const i = offers.findIndex(({ strValue }) => strValue === offer.strValue)
    offers.splice(i < 0 ? offers.length : i, 1, offer)
  }
  if (offer.intValue === 0 && offer.strValue) {
    activeManager.setAnqiFuLi(offer)
    activeManager.checkShowAQLF(true)
  } else {
    SysOpenManager.instance.sysClose('so_anqifuli')
    activeManager.setAnqiFuLi(null)
  }
  bus.emit(EventType.EVENT_ANQIFULI)
}

export default feature({
  results: { [ProtoId.S_228]: showGifts, [ProtoId.S_263]: showWeapons },
})

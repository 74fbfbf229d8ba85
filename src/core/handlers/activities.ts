// Offers and events that come and go.
import type { Int2IdMsg, TimeLimit } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ShortcutBtnType } from '../../config/enums'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { handle, onDone, onSuccess } from '../handlers'
import { MyLog } from '../MyLog'
import { activeManager, popManager, redPointManager, sysOpenManager, uiManager } from '../needs.handlers'
import { ServerTimeUtils } from '../ServerTimeUtils'
import { TimeManager } from '../TimeManager'

/**
 * Both offers below follow one order: manager first, then the event, so that a listener who asks
 * the manager finds the new state.
 */
const bus = EventUtils.instance

// ---- surprise gifts ----

const shownGift = (gifts: TimeLimit[]) => gifts.find(({ select }) => select === 1)?.giftId

/** The first gifts have come, or another one is shown first. */
function giftsChanged(before: TimeLimit[] | undefined, now: TimeLimit[]): boolean {
  // Without an earlier list nothing counts as a change, nor does an empty new list. An empty
  // earlier list does count, once gifts arrive.
  if (!before || !now.length) return false
  if (!before.length) return true
  const [old, next] = [shownGift(before), shownGift(now)]
  // Both lists must have a gift with select 1. From "a" to "b" is a change; from "a" to a list
  // with none selected is not.
  return old !== undefined && next !== undefined && old !== next
}

// Taken with handle, not onDone, because a success without a message still goes on, with an empty
// list.
handle(ProtoId.S_228, (result, message) => {
  MyLog.log('限时惊喜:', JSON.stringify(message))
  if (result !== 0) return
  const gifts = message?.timeLimit ?? []
  // they arrive with the seconds left and are kept with the moment they end
  for (const gift of gifts) gift.times = ServerTimeUtils.clientTime + 1000 * gift.times
  // Asked before the new list is stored, while the manager can still give the earlier one.
  const changed = giftsChanged(activeManager.getXianShiJingXi(), gifts)
  activeManager.setXianShiJingXi(gifts)
  if (gifts.length) activeManager.checkShowXSFL(changed)
  else if (message) sysOpenManager.sysClose('so_xianshifuli')
  // The gifts were changed in place, so listeners find end times in the message, no longer
  // seconds.
  bus.emit(EventType.EVENT_XIANSHIJINGXI, message)
  redPointManager.checkXianShiJingXiRed()
})

// ---- the hidden-weapon offer ----

handle(ProtoId.S_263, (result, offer) => {
  MyLog.log('暗器福利:', JSON.stringify(offer))
  if (result !== 0 || !offer) return
  const self = GameAPI.selfData
  if (offer.strValue && self) {
    const offers = self.timeLimitAnQiInfos
    const i = offers.findIndex(({ strValue }) => strValue === offer.strValue)
    // Replaces the offer with the same strValue. An unknown one lands at the end: with three
    // offers the call is splice(3, 1, offer), which removes nothing and appends.
    offers.splice(i < 0 ? offers.length : i, 1, offer)
  }
  // Only intValue 0 together with a strValue opens the offer; any other success closes it and
  // clears what the manager holds.
  if (offer.intValue === 0 && offer.strValue) {
    activeManager.setAnqiFuLi(offer)
    activeManager.checkShowAQLF(true)
  } else {
    sysOpenManager.sysClose('so_anqifuli')
    activeManager.setAnqiFuLi(null)
  }
  bus.emit(EventType.EVENT_ANQIFULI)
})

// ---- events ----

onSuccess(ProtoId.S_278, message => uiManager.showOrHidePanel('NYPaoZhuPanel', message))
onSuccess(ProtoId.S_280, () => uiManager.showOrHidePanel('NianShouPop'))
onSuccess(ProtoId.S_774, () => redPointManager.refreshHuoyuedu())

/** Seconds for which the island calls. */
const ISLAND_CALL = 120
let islandTimer = 0
/** The newest call: a bubble that is there already keeps its click. */
let islandCall: Int2IdMsg | undefined

onDone(ProtoId.S_474, message => {
  islandCall = message
  const answer = () => islandCall && popManager.openCangYueDao(islandCall)
  uiManager.addTipsByShortcutBtn(ShortcutBtnType.Cangyuedao, answer)
  // A second call after 100 seconds would otherwise lose its bubble 20 seconds later, when the
  // first timer ran out.
  TimeManager.clearTimer(islandTimer)
  islandTimer = TimeManager.doOnce(
    () => uiManager.removeTipsShortcutBtn(ShortcutBtnType.Cangyuedao),
    ISLAND_CALL,
  )
})

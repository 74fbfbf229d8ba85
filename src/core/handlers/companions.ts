// The partner, the wings and the fabao.
import type { ReplyOf } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { handle, onDone, onMessage } from '../handlers'
import { MyLog } from '../MyLog'
import {
  critterManager,
  mapManager,
  popManager,
  redPointManager,
  wingAndFaBaoManager as wings,
} from '../needs.handlers'

const bus = EventUtils.instance

// ---- partner ----

onMessage(ProtoId.S_734, message => {
  MyLog.log('伙伴信息:msg', message)
  const self = GameAPI.selfData
  if (self) {
    // The level from the message becomes partnerId; S_731 below writes it the same way.
    self.partnerId = message.lv
    self.partnerAttackType = message.attackType
    self.partnerStatus = message.status
    // The skin arrives as text here and is kept as a number, as S_733 delivers it.
    self.partnerSkinId = Number(message.skinId)
    self.partnerSkinList = message.skinlist
  }
  // Sent even when there is no player record yet, as are the events of the handlers below.
  bus.emit(EventType.PARTNER_CHANGE)
})
/** What the player changed about the partner; the log tells refusals, too. */
function onChange<I extends ProtoId>(
  id: I,
  what: string,
  run: (message: NonNullable<ReplyOf<I>>) => void,
): void {
  // Uses handle because onDone would drop a refusal before it could be logged. After the log line
  // the condition is that of onDone.
  handle(id, (result, message) => {
    MyLog.log(`${what}:msg`, message, result)
    if (result === 0 && message) run(message)
  })
}

onChange(ProtoId.S_731, '伙伴升级', message => {
  // The record is written before the three events, so that listeners reading it see the new level.
  if (GameAPI.selfData) GameAPI.selfData.partnerId = message.lv
  bus.emit(EventType.PARTNER_CHANGE_HETI)
  bus.emit(EventType.PARTNER_CHANGE)
  bus.emit(EventType.PARTNER_UPGRADE)
  redPointManager.checkpetUpRed()
  popManager.showPetGet(message)
})
onChange(ProtoId.S_732, '伙伴皮肤升级', message => {
  if (GameAPI.selfData) GameAPI.selfData.partnerSkinList = message.skinlist
  bus.emit(EventType.PARTNER_CHANGE)
  bus.emit(EventType.PARTNER_UPGRADE)
  redPointManager.checkpetSkinUpRed()
})
onChange(ProtoId.S_733, '伙伴幻化', message => {
  if (GameAPI.selfData) GameAPI.selfData.partnerSkinId = message.intValue
  bus.emit(EventType.PARTNER_CHANGE)
})
onChange(ProtoId.S_735, '伙伴切换攻击模式', message => {
  if (GameAPI.selfData) GameAPI.selfData.partnerAttackType = message.attackType
  bus.emit(EventType.PARTNER_CHANGE_ATTACK)
})

/**
 * Shared by the player's own merging and splitting in S_736 and by S_740, so both end in the same
 * event.
 */
function setStatus(status: number): void {
  if (GameAPI.selfData) GameAPI.selfData.partnerStatus = status
  bus.emit(EventType.PARTNER_CHANGE_HETI)
}
onChange(ProtoId.S_736, '伙伴合体/分体', message => setStatus(message.status))

/** From this level on a skin shows the partner on the map. */
const SHOWN_FROM = 5

onDone(ProtoId.S_740, partner => {
  const { id, status, skinId, skinlist } = partner
  // Any status but 0 takes the figure off the map; only status 0 can put it there.
  if (status !== 0) critterManager.removeCritter(id)
  else {
    // The level belongs to the skin being worn: with skinId "s" the entry with strValue "s"
    // decides. At intValue 4 it stays hidden, at 5 it is added; a skin missing from the list adds
    // nothing.
    const skin = skinlist.find(({ strValue }) => strValue === skinId)
    if (skin && skin.intValue >= SHOWN_FROM) mapManager.addParter(partner)
  }
  // Other values remove the figure above but leave the stored status alone and send no event.
  if (status === 0 || status === 1) setStatus(status)
})

// ---- wings and fabao ----

onMessage(ProtoId.S_701, message => wings.setWingUpLv(message))
onDone(ProtoId.S_703, message => wings.getNewWing(message))
onDone(ProtoId.S_704, message => wings.getWingFetters(message))
onDone(ProtoId.S_705, message => wings.getWingFetters(message))
onDone(ProtoId.S_706, message => mapManager.updateOtherWing(message))
// Like S_701, taken whatever the result, while the neighbours need a success.
onMessage(ProtoId.S_711, message => wings.setFabaoUpLv(message))
onDone(ProtoId.S_713, message => wings.getNewFabao(message))
onDone(ProtoId.S_714, message => wings.getFabaoFetters(message))
onDone(ProtoId.S_715, message => wings.getFabaoFetters(message))
onDone(ProtoId.S_716, message => mapManager.updateOtherFabao(message))

// A refused choice of look is told too, so that the windows go back to the old one.
handle(ProtoId.S_702, (result, message) => {
  // Only a success changes the stored look. The event follows in either case, after the store, so
  // that windows read the valid one.
  if (result === 0 && message) wings.setWingHuanHua(message)
  bus.emit(EventType.CHIBANG_HUANHUA)
})
handle(ProtoId.S_712, (result, message) => {
  if (result === 0 && message) wings.setFabaoHuanHua(message)
  bus.emit(EventType.FABAO_HUANHUA)
  // A change of fabao also wakes the listeners of the wings' look, whereas S_702 leaves those of
  // the fabao alone.
  bus.emit(EventType.CHIBANG_HUANHUA)
})

// Levels and records of the growth systems, kept in the player's record.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { onDone, onSuccess } from '../handlers'
import { MagicManager } from '../MagicManager'
import { lieMingManager, sysOpenManager } from '../needs.handlers'

const bus = EventUtils.instance

// ---- one level, one attribute ----

/** Stores the new level and tells the old one. */
function upgrade(att: ATT, event: string, level: number, between?: () => void): void {
  // Read before the store, or the event would tell the new level twice. From 4 to 5 the listeners
  // get oldlv 4; oldexp is 0 for all these systems.
  const oldlv = GameAPI.getPlayerValue(att)
  GameAPI.setPlayerValue(att, level)
  // Runs between store and event: it can read the new level, and listeners find its work done.
  between?.()
  bus.emit(event, { oldlv, oldexp: 0 })
}

onDone(ProtoId.S_304, ({ intValue }) => {
  // Zero or less is no level: nothing is stored and no event goes out.
  if (intValue <= 0) return
  GameAPI.setPlayerValue(ATT.net_fenghao_lv, intValue)
  // The stored value and the figure on the map are separate; the figure may be missing, the record
  // is written anyway.
  GameAPI.self?.updateAttValue(ATT.net_fenghao_lv)
  bus.emit(EventType.FENGHAO_UPGRADE)
})
onDone(ProtoId.S_305, ({ intValue }) =>
  upgrade(ATT.net_yuanshen_lv, EventType.YUANSHEN_UPGRADE, intValue, sysOpenManager.triggerByYsLevel),
)
onDone(ProtoId.S_314, ({ intValue }) => upgrade(ATT.net_xuanbing_star, EventType.XUANBING_UPGRADE, intValue))
onDone(ProtoId.S_322, ({ intValue }) => upgrade(ATT.net_yuxi_star, EventType.YUXI_UPGRADE, intValue))
onDone(ProtoId.S_317, ({ intValue }) => upgrade(ATT.net_zhandun_lv, EventType.ZHANDUN_UPGRADE, intValue))
onDone(ProtoId.S_315, ({ intValue }) =>
  upgrade(ATT.net_longhun_lv, EventType.LONGHUN_UPGRADE, intValue, () => {
    // The record keeps the level a second time, in longhunstar. It is set before the event so that
    // both agree when listeners read them.
    if (GameAPI.selfData) GameAPI.selfData.longhunstar = intValue
  }),
)
onDone(ProtoId.S_531, ({ strValue }) => GameAPI.setPlayerValue(ATT.net_xuanbing_useItem, strValue))
onDone(ProtoId.S_255, ({ strValue, strValue2 }) => {
  // Both numbers arrive as text and are stored as numbers, while S_531 above stores its text
  // unchanged.
  GameAPI.setPlayerValue(ATT.experienceGear, Number(strValue))
  GameAPI.setPlayerValue(ATT.experienceTime, Number(strValue2))
})

// ---- in the record ----

onDone(ProtoId.S_306, ({ intValue }) => {
  if (GameAPI.selfData) GameAPI.selfData.duiHuanCount = intValue
  bus.emit(EventType.ZUANSHI_DUIHUAN)
})
onDone(ProtoId.S_233, ({ intValue }) => {
  if (GameAPI.selfData) GameAPI.selfData.chaozhiGiftIndex = intValue
  bus.emit(EventType.CHAOZHI_GIFT_CHANGE)
})
onDone(ProtoId.S_340, message => {
  GameAPI.selfData?.updateBaoJianInfo(message)
  bus.emit(EventType.BAOJIAN_LEVEL_CHANGE, message)
})
onDone(ProtoId.S_348, message => GameAPI.selfData?.updateOnlineRewardStatus(message))
onSuccess(ProtoId.S_813, message => {
  // A success without a message counts as 0.
  lieMingManager.setEquipOpened(message?.intValue ?? 0)
  bus.emit(EventType.LIE_MING_EQUIP_VIEW_CHANGE)
})

/** Sets the level of the entries that match; says whether there was one. */
function setLevel<T extends { level: number }>(
  list: T[],
  match: (entry: T) => boolean,
  level: number,
): boolean {
  // Collected first, because the caller needs to know whether anything matched. An empty result
  // changes nothing and returns false, which tells the caller to add the entry.
  const matching = list.filter(match)
  for (const entry of matching) entry.level = level
  return matching.length > 0
}

onDone(ProtoId.S_321, ({ intValue: pos, intValue2: level }) => {
  const list = GameAPI.selfData?.shenQuanData
  // Without a record there is nothing to compare with, so the event is left out too.
  if (!list) return
  const known = setLevel(list, entry => entry.pos === pos, level)
  // setLevel changes entries in place and never adds one; a position seen for the first time is
  // appended here. The event then says "level" for it, and "star" for a known one.
  if (!known) list.push({ pos, level })
  bus.emit(EventType.SHENQUAN_CHANGE, { type: known ? 'star' : 'level' })
})
onDone(ProtoId.S_320, ({ intValue: type, intValue2: level }) => {
  const list = GameAPI.selfData?.xianQiData
  if (!list) return
  // With type 1 in the list, a message for type 1 and level 9 raises that entry, and one for type
  // 2 is appended and told as "level".
  const known = setLevel(list, entry => entry.type === type, level)
  if (!known) list.push({ type, level })
  bus.emit(EventType.XIANQI_CHANG, { type: known ? 'sart' : 'level' })
})
onDone(ProtoId.S_326, ({ intValue: index, intValue2: level }) => {
  const levels = GameAPI.selfData?.yiJinFaSuiList
  if (!levels) return
  // Compared before the level is overwritten; a missing index counts as 0. With level 4 at index
  // 3, another 4 gives the event 0, while a first 1 at index 5 gives it 1.
  const changed = (levels[index] ?? 0) !== level
  levels[index] = level
  bus.emit(EventType.NTGM_LV_CHANGE, changed ? 1 : 0)
})
onDone(ProtoId.S_338, message => {
  // The container picks the entry by weidu, the slot is the index in its lvs. Values 5, 1 and 3
  // turn [0, 0] of container 5 into [0, 3] and leave the other containers alone. The event goes
  // out even if no entry matched.
  const { intValue: container, intValue2: slot, intValue3: level } = message
  for (const entry of GameAPI.selfData?.touBaoList ?? [])
    if (entry.weidu === container) entry.lvs[slot] = level
  bus.emit(EventType.EQUIP_TOUBAO, message)
})
onDone(ProtoId.S_581, ({ shenBingSuitInfos }) => {
  // An empty list does not clear the stored one; the message is dropped.
  if (!shenBingSuitInfos.length) return
  if (GameAPI.selfData) GameAPI.selfData.shenBingSuitInfos = shenBingSuitInfos
  // One event for each suit in the message, all without arguments and all after the whole list is
  // stored. S_582 does the same for its own list.
  for (const _ of shenBingSuitInfos) bus.emit(EventType.OLD_SHENBING_REFRESH)
})
onDone(ProtoId.S_582, ({ moBingSuitInfos }) => {
  if (!moBingSuitInfos.length) return
  if (GameAPI.selfData) GameAPI.selfData.moBingSuitInfos = moBingSuitInfos
  for (const _ of moBingSuitInfos) bus.emit(EventType.OLD_MOBING_REFRESH)
})

/** The picture font in which a gained attribute flies up; the others use "t". */
const GAIN_FONTS = new Map([
  ['hpValue', 'h'],
  ['baoJiShangHaiValue', 'b'],
  ['vereDiBaoShangValue', 'y'],
  ['vereDiAttackValue', 'z'],
])

// Attributes gained by slaying.
onDone(ProtoId.S_580, ({ count, totalCount, magics }) => {
  // Each gained attribute flies up by itself, with the same two counts. For a player of job 1,
  // "hpValue" with "5#7#9" becomes the text "7" in font "h".
  for (const { strValue: magic, strValue2 } of magics)
    bus.emit(EventType.FLY_TULONG, {
      count,
      totalcount: totalCount,
      value: MagicManager.getMagicAttrTxt(magic, strValue2, undefined, false, { onlyvalue: true }),
      fontName: GAIN_FONTS.get(magic) ?? 't',
    })
})
onDone(ProtoId.S_574, message => bus.emit(EventType.EVENT_BAOSHI_KAIKONG, message))

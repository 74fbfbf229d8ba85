// Calls of guild members and helpers.
import { ProtoId } from '../../../protocol/ids'
import { ShortcutBtnType } from '../../config/enums'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { handle, onDone } from '../handlers'
import { uiManager } from '../needs.handlers'
import { ServerTimeUtils } from '../ServerTimeUtils'
import { TimeManager } from '../TimeManager'

const bus = EventUtils.instance

onDone(ProtoId.S_821, message => bus.emit(EventType.LIVE_HELP_UPDATE_DATA, message))
onDone(ProtoId.S_823, message => bus.emit(EventType.LIVE_HELP_DATA_ADD, message))

// The stall messages are answers only; the callbacks of their requests hear them.
handle(ProtoId.S_791, () => {})
handle(ProtoId.S_799, () => {})

// ---- guild summons ----

/** A member of the guild calls the others to a place. */
export interface Summons {
  strValue: string
  strValue2: string
  strValue3: string
  lv: number
  job: number
  /** Server time. */
  endtime: number
}

/** Milliseconds that a summons stands. */
const STANDS = 60_000

onDone(ProtoId.S_530, ({ strValue, strValue2, strValue3, intValue, intValue2 }) => {
  const self = GameAPI.selfData
  if (!self) return
  const endtime = ServerTimeUtils.getSvrTime() + STANDS
  const summons: Summons = { strValue, strValue2, strValue3, lv: intValue, job: intValue2, endtime }
  self.family_zhaoji_msglist = [...standing(), summons]
  bus.emit(EventType.UPDATE_FAMILYZJL)
  if (self.family_zhaoji) uiManager.showPanel('FamilyZhaojiPanel', summons)
  callUntil(self.family_zhaoji_msglist[0]?.endtime ?? endtime)
})

const standing = (): Summons[] =>
  (GameAPI.selfData?.family_zhaoji_msglist ?? []).filter(
    ({ endtime }) => endtime > ServerTimeUtils.getSvrTime(),
  )

/** Shows the bubble, and looks again when the first summons ends. */
function callUntil(end: number): void {
  const self = GameAPI.selfData
  if (!self) return
  const open = () => uiManager.showPanel('FamilyZhaojiListPanel')
  uiManager.addTipsByShortcutBtn(ShortcutBtnType.FamilyZjl, open, true)
  TimeManager.clearTimer(self.familyZjlTimerId)
  self.familyZjlTimerId = TimeManager.doOnce(refreshFamilyZhaoji, (end - ServerTimeUtils.getSvrTime()) / 1000)
}

/** Drops the summons that have ended. */
function refreshFamilyZhaoji(): void {
  const self = GameAPI.selfData
  const [first, ...others] = standing()
  if (self) self.family_zhaoji_msglist = first ? [first, ...others] : []
  if (first) callUntil(first.endtime)
  else {
    uiManager.removeTipsShortcutBtn(ShortcutBtnType.FamilyZjl)
    TimeManager.clearTimer(self?.familyZjlTimerId)
  }
  bus.emit(EventType.UPDATE_FAMILYZJL)
  if (!first) uiManager.closePanel('FamilyZhaojiPanel')
}

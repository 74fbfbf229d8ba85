// Arenas, bosses and dungeons.
import { ProtoId } from '../../../protocol/ids'
import { MsgType } from '../../config/enums'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { handle, onDone, onSuccess } from '../handlers'
import { NetAPI } from '../NetAPI'
import {
  battleManager,
  guideManager,
  kuaFuFuBenManager,
  mapManager,
  msgManager,
  uiManager,
} from '../needs.handlers'

const bus = EventUtils.instance

// ---- arenas ----

onDone(ProtoId.S_140, message => battleManager.dealBattleInfo(message))
onDone(ProtoId.S_142, message => battleManager.updateGetRewardData(message))
onDone(ProtoId.S_145, message => battleManager.dealBattleResult(message))
// The const assertion keeps the three ids as literal types, so that the message is typed by their
// replies and not by those of all ids.
for (const id of [ProtoId.S_146, ProtoId.S_150, ProtoId.S_151] as const)
  onDone(id, message => battleManager.dealBattleScoreResult(message))
onDone(ProtoId.S_147, message => battleManager.dealZhuWangSettingResult(message))
onDone(ProtoId.S_149, message => battleManager.dealZhuWangRankData(message))
// The message is not read, but the panel opens only if one came, since onDone asks for it.
onDone(ProtoId.S_152, () => uiManager.showPanel('BattleTenPlayersRankView', { hideCloseBtn: true }))
// The message may be undefined here, as onSuccess does not ask for one.
onSuccess(ProtoId.S_153, message => battleManager.playTianFaEffect(message))
onSuccess(ProtoId.S_154, () => battleManager.addTelsonEff())

// ---- three against three ----

onDone(ProtoId.S_941, message => battleManager.deal3v3TeamInvite(message))
onDone(ProtoId.S_942, message => battleManager.dealBattle3v3Info(message))
// The team has changed: the open window starts anew.
onDone(ProtoId.S_943, () => {
  // A window that is closed stays closed; the change alone does not open it.
  if (!uiManager.checkPanelIsOpend('Battle3v3Panel')) return
  uiManager.closePanel('Battle3v3Panel')
  uiManager.showPanel('Battle3v3Panel')
})
onDone(ProtoId.S_944, ({ teamId }) => {
  // An empty teamId opens nothing.
  if (teamId) uiManager.showPanel('Battle3v3Panel')
})
// Needs handle because the refusal has work to do as well: it sends C_942 to ask for the state.
// S_942 messages reach dealBattle3v3Info above.
handle(ProtoId.S_945, result => {
  if (result === 0) bus.emit(EventType.BATTLE_3V3_MATCH_CHANGE)
  else NetAPI.sendMsg(ProtoId.C_942)
})
onDone(ProtoId.S_947, message => battleManager.deal3v3Track(message))
onDone(ProtoId.S_948, message => uiManager.showPanel('Battle3v3ResultPanel', message))
onDone(ProtoId.S_949, message => battleManager.deal3v3RankData(message))

// ---- bosses and dungeons ----

onSuccess(ProtoId.S_569, message => kuaFuFuBenManager.setRoomList(message))
// Like its two neighbours, this passes undefined on when a success came without a body, so the
// manager's method has to take that.
onSuccess(ProtoId.S_570, message => kuaFuFuBenManager.setRoomInfo(message))
onSuccess(ProtoId.S_162, message => kuaFuFuBenManager.quitRoom(message))
onDone(ProtoId.S_169, message => bus.emit(EventType.WORLD_BOSS_INFO_CHANGE, message))
onDone(ProtoId.S_171, message => bus.emit(EventType.WORLD_BOSS_RANK_INFO, message))
onDone(ProtoId.S_174, message => guideManager.updateFuLiBossXieZhu(message))
onDone(ProtoId.S_176, () => uiManager.showPanel('FuLiBossRewardPanel'))
// A floor of the tower is settled.
onDone(ProtoId.S_185, message => {
  // State 1 is the floor passed. The record is written before the view opens, so the view can read
  // the new one. Any other state leaves the record as it was, says that the challenge failed and
  // takes the player off the current map.
  if (message.state === 1) {
    if (GameAPI.selfData) GameAPI.selfData.tongtiantaInfo = message
    uiManager.showOrHidePanel('TongTianTaPassAwardView')
  } else {
    msgManager.showMsg('挑战失败', MsgType.MOUSE_POS)
    mapManager.leaveMap(GameAPI.curMapId)
  }
})

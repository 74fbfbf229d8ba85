// Skills, hits and buffs.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { onDone, onMessage } from '../handlers'
import { buffManager, skillControl, skillManager } from '../needs.handlers'

const bus = EventUtils.instance

onDone(ProtoId.S_601, message => skillControl.useSkillRespose(message))
onDone(ProtoId.S_602, ({ strValue }) => skillControl.breakSkillRespose(strValue))
// Two messages break a skill, S_602 and this one; both hand on strValue alone and end in the same
// method.
onDone(ProtoId.S_470, ({ strValue }) => skillControl.breakSkillRespose(strValue))
onDone(ProtoId.S_471, ({ chrId, time, x, y }) => skillControl.playCollectAction(chrId, time, x, y))
onDone(ProtoId.S_620, message => skillControl.playFanShangText(message))
onDone(ProtoId.S_621, message => skillControl.playLoseBloodEff(message))

onDone(ProtoId.S_607, message => skillManager.dealSkillLvUp(message))
onDone(ProtoId.S_608, message => skillManager.onAddOrRemoveSkill(message))
// Experience and cooldowns are taken whatever the result code, unlike the skill changes above,
// which need a success.
onMessage(ProtoId.S_615, message => skillManager.updateSkillExp(message))
onMessage(ProtoId.S_617, message => skillManager.updateSkillCd(message))

onDone(ProtoId.S_613, message => {
  // The manager is updated before the event goes out, because listeners get only the id and have
  // to look the buff up.
  buffManager.updateBuff(message)
  bus.emit(EventType.UPDATE_BUFF, message.id)
})
// Runs even with a failure code, as long as a message came.
onMessage(ProtoId.S_614, message => {
  buffManager.resetSelfBuffs(message)
  bus.emit(EventType.UPDATE_BUFF, message.id)
})

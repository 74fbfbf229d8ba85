/*
 * Takes the server's answers about the codex and passes them on in a fixed order. The manager
 * stores the data, the bus tells the listeners, and the red dot of the page is checked last, after
 * both have the new state.
 */
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { onDone, onSuccess } from '../handlers'
import { redPointManager, tuJianManager } from '../needs.handlers'

const bus = EventUtils.instance

onDone(ProtoId.S_871, message => {
  tuJianManager.setTuJianLv(message)
  bus.emit(EventType.TU_JIAN_LV_CHANGE, message)
  redPointManager.checkTuJianJiHuoTab()
})
onDone(ProtoId.S_872, message => {
  tuJianManager.setTuJianSLv(message)
  bus.emit(EventType.TU_JIAN_QIANGHUA_CHANGE, message)
  redPointManager.checkTuJianQiangHuaTab()
})
// cards were converted, or broken up; the items come by themselves
onSuccess(ProtoId.S_873, () => redPointManager.checkTuJianJiHuoTab())
// With onDone an answer without a body would skip the check.
onSuccess(ProtoId.S_876, () => redPointManager.checkTuJianQiangHuaTab())
onDone(ProtoId.S_877, message => {
  tuJianManager.setTuLianHuaData(message)
  bus.emit(EventType.TU_LIAN_HUA_INFO, message)
  redPointManager.checkTuJianTiQuTab()
})

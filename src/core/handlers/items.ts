// Items, the shop and tasks.
import { ProtoId } from '../../../protocol/ids'
import { ConfigAPI } from '../ConfigAPI'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { onDone, onMessage, onSuccess } from '../handlers'
import { itemManager, shopManager, taskManager, uiManager } from '../needs.handlers'
import { UserConfigManager } from '../UserConfigManager'

const bus = EventUtils.instance

onSuccess(ProtoId.S_507, message => {
  itemManager.initItemInfo(message)
  bus.emit(EventType.ITEM_CHANGE)
})
onSuccess(ProtoId.S_505, message => itemManager.itemChange(message))
onDone(ProtoId.S_553, message => itemManager.doWearAndTakeOffCloth(message))
onSuccess(ProtoId.S_555, message => {
  bus.emit(EventType.RECYCLE_SUCCESSFUL)
  if (!ConfigAPI.isInBackground && UserConfigManager.getRuntimeConfig('huishou', 0) !== 1)
    uiManager.showPanel('RecyleSuccessPanel', message)
})

onDone(ProtoId.S_522, message => shopManager.refreshDatas(message))
onDone(ProtoId.S_523, message => shopManager.buyRespose(message))

onDone(ProtoId.S_482, message => taskManager.submitTaskCallBack(message))
onMessage(ProtoId.S_485, message => taskManager.finishTaskCallBack(message))
onMessage(ProtoId.S_486, message => taskManager.updateTask(message))
onMessage(ProtoId.S_487, message => taskManager.addTask(message))

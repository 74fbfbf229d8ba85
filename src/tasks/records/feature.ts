// The player's tasks.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { fill } from '../../engine/needs'
import { taskManager } from '../../needs/taskManager'
import { MapManager } from '../../world/map/MapManager'
import { forgetRewards } from './chapters'
import { TaskManager } from './TaskManager'

export default feature({
  fills: [
    fill(taskManager, {
      beginAutoMainTask: () => TaskManager.beginAutoMainTask(),
      checkIsMainTaskNpc: TaskManager.checkIsMainTaskNpc,
      mainTaskId: () => TaskManager.getMainTask()?.id ?? '',
      setAutoStatus: on => {
        TaskManager.autoStatus = on
      },
      stopAutoTask: () => {
        TaskManager.autoStatus = false
      },
    }),
  ],

  prepared({ vereDiTaskInfos }) {
    forgetRewards()
    if (vereDiTaskInfos.length) TaskManager.updateVerediReward(vereDiTaskInfos)
  },
  record: (_message, { playerDataPre }) => playerDataPre && TaskManager.initTask(playerDataPre),
  ended: () => {
    TaskManager.autoStatus = true
  },

  messages: {
    [ProtoId.S_482]: TaskManager.submitTaskCallBack,
    [ProtoId.S_485]: TaskManager.finishTaskCallBack,
    [ProtoId.S_486]: TaskManager.updateTask,
    [ProtoId.S_487]: TaskManager.addTask,
  },

  commands: {
    taskid: ([, id]) => TaskManager.doTaskById(String(id)),
    leavemap: () => MapManager.getInstance().leaveMap(GameAPI.curMapId),
  },
})

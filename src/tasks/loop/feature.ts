// Demons that are driven out in a row, a few each day.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { TaskManager } from '../records/TaskManager'
import { TASK_TYPE } from '../records/taskConst'

/** What is paid for leaves the list, whether or not its window is still there; after that the story goes on. */
const end = (result: number): void => {
  if (result !== 0) return
  for (const { id } of TaskManager.getAllTaskByType(TASK_TYPE.TASK_CHUMO)) TaskManager.finishTask(id)
}

export default feature({
  events: {
    [ProtoId.S_488](result, task) {
      if (result !== 0 || !task) return
      const added = TaskManager.addTaskById(task.id, task.status)
      if (added) TaskManager.follow(added)
    },
    [ProtoId.S_489]: end,
    [ProtoId.S_491]: end,
  },
})

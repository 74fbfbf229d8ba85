// The daily loop task (除魔): a few demons each day, one after the other.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { TaskManager } from '../records/TaskManager'
import { TASK_TYPE } from '../records/taskConst'

/**
 * Finishes the loop task when its reward has been claimed, which continues the main task. The window doesn't do this,
 * since it may be closed before the answer.
 */
const finishLoopTask = (result: number): void => {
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
    [ProtoId.S_489]: finishLoopTask,
    // the reward for the whole day; usually S_489 has ended its last task already
    [ProtoId.S_491]: finishLoopTask,
  },
})

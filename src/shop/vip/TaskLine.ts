import { DataManager } from '../../config/DataManager'
import { Row } from '../../engine/page/View'
import { TaskManager } from '../../tasks/records/TaskManager'
import { TASK_STATUS } from '../../tasks/records/taskConst'

const { TASK_STATE_ACCEPTED, TASK_STATE_COMPLETE } = TASK_STATUS

/** A task in a list. A task that the player doesn't have was finished, or is still to come. */
export class TaskLine extends Row<string> {
  readonly text = this.rich('rich')
  readonly go = this.button('goto', () => TaskManager.doTaskAction(this.#task()))
  readonly tag = this.child('tag')

  #task() {
    return TaskManager.getTaskById(this.data) ?? DataManager.getData('TaskCfg', this.data)
  }
  show(id: string): void {
    const task = TaskManager.getTaskById(id)
    const row = task?.config ?? DataManager.getData('TaskCfg', id)
    const status = task?.status ?? (TaskManager.hasFinishTask(id) ? TASK_STATE_COMPLETE : TASK_STATE_ACCEPTED)
    this.text.text = row ? TaskManager.getTaskText(row, status, task?.count) : ''
    this.tag.active = status === TASK_STATE_COMPLETE
    this.go.node.active = !this.tag.active
  }
}

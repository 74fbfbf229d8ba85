import { COLOR_CONST } from '../../config/enums'
import { CmdUtils, type Command } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { mark } from '../../engine/page/PageSkin'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { ITEM_ID } from '../../items/things/ItemConst'
import { TaskManager } from '../../tasks/records/TaskManager'
import { TASK_STATUS } from '../../tasks/records/taskConst'
import { KeptOrder } from '../../ui/widgets/KeptOrder'
import { TabComp } from '../../ui/widgets/TabComp'
import { getTaskStatus as areTasksFinished } from '../checks/passes'
import type { PassTaskRow } from '../checks/tables'
import { PassPart } from './PassPart'
import '../pages/RewardRow.css'

/** The state of a task. Tasks are listed in this order. */
enum TaskState {
  READY,
  OPEN,
  CLAIMED,
}
interface Task {
  row: PassTaskRow
  state: TaskState
  claim(): void
}

/** The description of a task, also if the player has finished it or doesn't have it yet. */
export function taskText(id: string): string {
  const record = TaskManager.getTaskById(id)
  if (record) return TaskManager.getTaskText(record.config, record.status, record.count)
  const row = TaskManager.getTaskConfigById(id)
  if (!row) return ''
  if (TaskManager.hasFinishTask(id)) return row.completeDesc ?? ''
  return TaskManager.getTaskText(row, TASK_STATUS.TASK_STATE_ACCEPTED)
}

class TaskRow extends Row<Task> {
  readonly desc = this.rich('desc')
  readonly item = this.part('item', ItemCell)
  readonly btn = this.button('btn', () => this.#press())
  readonly done = this.child('done')

  /** The command that takes the player to the task; empty for tasks that only need another login. */
  get #command(): Command {
    return TaskManager.getTaskConfigById(this.data.row.taskId[0] ?? '')?.docmd ?? []
  }
  show({ row: { taskId, exp }, state }: Task): void {
    this.desc.text = HtmlUtils.setColor(taskText(taskId[0] ?? ''), COLOR_CONST.DEFAULT_MAIN)
    this.item.init({ id: ITEM_ID.ZL_EXP, count: exp }, { showBinded: false })
    this.done.active = state === TaskState.CLAIMED
    this.btn.node.active = state === TaskState.READY || (state === TaskState.OPEN && this.#command.length > 0)
    this.btn.text = state === TaskState.READY ? '领取' : '前往'
    this.btn.mark('news', state === TaskState.READY)
    this.mark('ready', state === TaskState.READY)
    this.mark('claimed', state === TaskState.CLAIMED)
  }
  #press(): void {
    const { state, claim } = this.data
    if (state === TaskState.READY) claim()
    else CmdUtils.doCmd(this.#command)
  }
}

/** The tasks of a pass, on four tabs. */
export default class PassTasks extends PassPart {
  static override readonly className: string = 'PassTasks'

  readonly tab = this.part('tab', TabComp)
  readonly tasks = this.list('list', TaskRow)
  readonly #keptOrder = new KeptOrder()

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = () => {
      this.#keptOrder.reset()
      this.#drawTasks()
      this.tasks.scrollTo(0)
    }
    EventProxy.create(this.node).addEvent(EventType.CHAO_JI_ZHANLING_TASK_REFRESH, () => this.draw())
  }

  draw({ isNew } = { isNew: false }): void {
    for (const [i, tab] of this.tab.node.children.entries()) mark(tab, 'news', this.pass.hasTask(i + 1))
    if (isNew) this.tab.open(0)
    else this.#drawTasks()
  }
  #drawTasks(): void {
    const { pass } = this
    const claimed = pass.state()?.taskList ?? []
    const stateOf = ({ id, taskId }: PassTaskRow): TaskState => {
      if (claimed.includes(String(id))) return TaskState.CLAIMED
      return areTasksFinished(taskId) ? TaskState.READY : TaskState.OPEN
    }
    const order = ({ row, state }: Task) => this.#keptOrder.positionOf(row.id, state)
    this.tasks.data = rows(pass.tasks)
      .filter(({ taskType }) => taskType === this.tab.selectIndex + 1)
      .map(row => ({
        row,
        state: stateOf(row),
        claim: () => NetAPI.sendMsg(pass.claimTask, { task: Number(row.id), id: pass.id }),
      }))
      .sort((a, b) => order(a) - order(b))
  }
}

import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { TaskManager } from '../../tasks/records/TaskManager'
import { TASK_TYPE } from '../../tasks/records/taskConst'
import type { ChapterRow } from '../../tasks/tables'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIBase } from '../../ui/panels/UIBase'
import { GiftCell } from './GiftCell'
import { claimStep, isClaimed, isDone, stepToClaim } from './slaying'
import { TaskLine } from './TaskLine'

/** A chapter, or a step of the one that is open. */
interface Rung {
  name: string
  /** What a click leads to. */
  to: ChapterRow
  isStep: boolean
  isOpen: boolean
  isLocked: boolean
}

class RungRow extends Row<Rung> {
  readonly caption = this.label('name')
  readonly lock = this.child('lock')
  readonly done = this.child('done')
  readonly dot = this.child('dot')

  show({ name, to, isStep, isOpen, isLocked }: Rung): void {
    const due = stepToClaim()
    this.caption.text = name
    this.mark('step', isStep)
    this.mark('open', isOpen)
    this.mark('locked', isLocked)
    this.lock.active = isLocked
    this.done.active = isStep && isClaimed(to)
    this.dot.active = isStep ? due === to : due?.type === to.type
  }
}

/** The ladder of the demon slayers: one step after the other, each with tasks and a reward. */
export default class TulongView extends UIBase {
  readonly ladder = this.list('ladder', RungRow)
  readonly txtStep = this.label('txtStep')
  readonly taskList = this.list('taskList', TaskLine)
  readonly rewards = this.list('rewards', GiftCell)
  readonly btnGet = this.button('btnGet', () => this.#claim())
  readonly btnNoGet = this.child('btnNoGet')
  readonly imgGeted = this.child('imgGeted')
  #shown: ChapterRow | undefined

  override onLoad(): void {
    super.onLoad()
    this.ladder.selectedCallBack = (_row, _index, _before, rung) => {
      this.ladder.selectedId = -1
      if (rung) this.#choose(rung)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.TASK_CHANGE, task => this.#onTask(task.config.type))
    events.addEvent(EventType.TASK_REMOVE, task => this.#onTask(task?.config.type))
    events.addEvent(EventType.TASK_ADD, (_task, row) => this.#onTask(row.type))
  }
  override onEnable(): void {
    this.refreshCurType()
  }

  /** Back to the step on which the player is. */
  refreshCurType(): void {
    this.#shown = TaskManager.getTuLongCur()
    this.#refresh()
    this.ladder.scrollTo(
      Math.max(
        0,
        this.ladder.data.findIndex(({ isOpen }) => isOpen),
      ),
    )
  }

  #choose({ to, isLocked }: Rung): void {
    if (isLocked) {
      MsgManager.showErrorText('需要完成上一章节')
      return
    }
    this.#shown = to
    this.#refresh()
  }

  #refresh(): void {
    this.ladder.data = this.#rungs()
    const step = this.#shown
    if (!step) return
    this.txtStep.text = `${step.name} · ${step.name2}`
    this.taskList.data = step.taskIds
    this.rewards.data = step.rewards
    const hasHad = isClaimed(step)
    this.imgGeted.active = hasHad
    this.btnGet.node.active = !hasHad && isDone(step)
    this.btnNoGet.active = !hasHad && !this.btnGet.node.active
  }

  #rungs(): Rung[] {
    const all = rows('TaskTulong')
    const current = TaskManager.getTuLongCur()
    const order = (step: ChapterRow | undefined) => (step ? all.indexOf(step) : 0)
    return all.flatMap(step => {
      const isOpen = step.type === this.#shown?.type
      const rung = { to: step, isLocked: order(step) > order(current) }
      const chapter = { ...rung, name: step.name, isStep: false, isOpen }
      const own = { ...rung, name: step.name2, isStep: true, isOpen: step === this.#shown }
      return [...(step.type2 === 1 ? [chapter] : []), ...(isOpen ? [own] : [])]
    })
  }

  #claim(): void {
    if (!this.#shown) return
    claimStep(this.#shown, () => {
      if (this.isValid) this.refreshCurType()
      RedPointManager.getInstance().checkRedPointById(RedPointId.tumorenwu)
    })
  }
  #onTask(type: number | undefined): void {
    if (type === TASK_TYPE.TASK_TULONG && this.node.running) this.#refresh()
  }
}

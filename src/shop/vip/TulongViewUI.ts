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

/** A line of the list: a chapter, or a step of the open chapter. */
interface ListEntry {
  name: string
  /** The step that a click opens. */
  target: ChapterRow
  isStep: boolean
  isOpen: boolean
  isLocked: boolean
}

class EntryRow extends Row<ListEntry> {
  readonly caption = this.label('name')
  readonly lock = this.child('lock')
  readonly done = this.child('done')
  readonly dot = this.child('dot')

  show({ name, target, isStep, isOpen, isLocked }: ListEntry): void {
    const due = stepToClaim()
    this.caption.text = name
    this.mark('step', isStep)
    this.mark('open', isOpen)
    this.mark('locked', isLocked)
    this.lock.active = isLocked
    this.done.active = isStep && isClaimed(target)
    this.dot.active = isStep ? due === target : due?.type === target.type
  }
}

/** The page of the demon slayers' tasks (屠魔任务): steps one after the other, each with tasks and a reward. */
export default class TulongView extends UIBase {
  readonly ladder = this.list('ladder', EntryRow)
  readonly txtStep = this.label('txtStep')
  readonly taskList = this.list('taskList', TaskLine)
  readonly rewards = this.list('rewards', GiftCell)
  readonly btnGet = this.button('btnGet', () => this.#claim())
  readonly btnNoGet = this.child('btnNoGet')
  readonly imgGeted = this.child('imgGeted')
  #shown: ChapterRow | undefined

  override onLoad(): void {
    super.onLoad()
    this.ladder.selectedCallBack = (_row, _index, _before, entry) => {
      // makes it possible to choose the same entry again
      this.ladder.selectedId = -1
      if (entry) this.#choose(entry)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.TASK_CHANGE, task => this.#onTask(task.config.type))
    events.addEvent(EventType.TASK_REMOVE, task => this.#onTask(task?.config.type))
    events.addEvent(EventType.TASK_ADD, (_task, row) => this.#onTask(row.type))
  }
  override onEnable(): void {
    this.refreshCurType()
  }

  /** Returns to the player's present step. */
  refreshCurType(): void {
    this.#shown = TaskManager.getTuLongCur()
    this.#refresh()
    const openChapter = this.ladder.data.findIndex(({ isOpen }) => isOpen)
    this.ladder.scrollTo(Math.max(0, openChapter))
  }

  #choose({ target, isLocked }: ListEntry): void {
    if (isLocked) {
      MsgManager.showErrorText('需要完成上一章节')
      return
    }
    this.#shown = target
    this.#refresh()
  }

  #refresh(): void {
    this.ladder.data = this.#makeEntries()
    const step = this.#shown
    if (!step) return
    this.txtStep.text = `${step.name} · ${step.name2}`
    this.taskList.data = step.taskIds
    this.rewards.data = step.rewards
    const isRewardClaimed = isClaimed(step)
    this.imgGeted.active = isRewardClaimed
    this.btnGet.node.active = !isRewardClaimed && isDone(step)
    this.btnNoGet.active = !isRewardClaimed && !this.btnGet.node.active
  }

  #makeEntries(): ListEntry[] {
    const all = rows('TaskTulong')
    const current = TaskManager.getTuLongCur()
    const order = (step: ChapterRow | undefined) => (step ? all.indexOf(step) : 0)
    return all.flatMap(step => {
      const isOpen = step.type === this.#shown?.type
      const base = { target: step, isLocked: order(step) > order(current) }
      const chapter = { ...base, name: step.name, isStep: false, isOpen }
      const stepEntry = { ...base, name: step.name2, isStep: true, isOpen: step === this.#shown }
      return [...(step.type2 === 1 ? [chapter] : []), ...(isOpen ? [stepEntry] : [])]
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

import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import ItemCell from '../../items/cells/ItemCell'
import { TaskManager } from '../../tasks/records/TaskManager'
import { TASK_STATUS, TASK_TYPE } from '../../tasks/records/taskConst'
import { UIPanel } from '../../ui/panels/UIPanel'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { Places } from '../../ui/widgets/Places'
import { TabComp } from '../../ui/widgets/TabComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import RoleModelComp from '../../world/figures/RoleModelComp'
import { caches } from '../checks/caches'
import { getTaskStatus } from '../checks/passes'
import { getSevenAccumulateStatus, getSevenStatus } from '../checks/sevenDays'
import type { SevenDayGoalRow } from '../checks/tables'
import { taskText } from '../pass/PassTasks'
import GoalPrize from './GoalPrize'
import '../pages/RewardRow.css'

const { DEFAULT_MAIN, GREEN, RED } = COLOR_CONST
/** What waits at the end of each list: a glimpse of the weapon, and then the whole figure with its title. */
const GLIMPSE = 123
const PRIZE = { clothes: 'sz007', weapon: 'hw007', title: 'qrcs_001' }
const WORDS = ['神兵已现锋芒', '浴火七日，一朝成神']
/** As the server knows what is claimed. */
const [GOAL, FOR_GOALS] = [1, 2]
/** Once this prize is claimed, the second list opens first. */
const LAST_GLIMPSE = 3
/** How many goals lead from one prize to the next. */
const STEP = 3

/** In this order they are listed. */
enum Stand {
  READY,
  OPEN,
  CLAIMED,
  /** The seven days are over; what was due has come by mail. */
  MISSED,
}
interface Goal {
  row: SevenDayGoalRow
  stand: Stand
  press(): void
}

class GoalRow extends Row<Goal> {
  readonly txt_condtion = this.rich('txt_condtion')
  readonly txt_title = this.rich('txt_title')
  readonly reward1 = this.part('reward1', ItemCell)
  readonly btn = this.button('btn', () => this.data.press())
  readonly txt_ylq_normal = this.label('txt_ylq_normal')

  show({ row: { taskId = [], itemCommon: [id, count] = ['', 0] }, stand }: Goal): void {
    this.txt_condtion.text = HtmlUtils.setColor(taskId.map(taskText).join('<br/>'), DEFAULT_MAIN)
    const [done, all] = progressOf(taskId[0] ?? '')
    const isDone = stand === Stand.READY || stand === Stand.CLAIMED
    this.txt_title.text = `进度：${HtmlUtils.setColor(isDone ? all : done, isDone ? GREEN : RED)}/${all}`
    this.reward1.init({ id, count }, { showBinded: false })
    const isPast = stand === Stand.CLAIMED || stand === Stand.MISSED
    this.btn.node.active = !isPast
    this.btn.text = stand === Stand.READY ? '领取' : '前往'
    this.btn.mark('news', stand === Stand.READY)
    this.txt_ylq_normal.node.active = isPast
    this.txt_ylq_normal.text = stand === Stand.MISSED ? '已结束' : '已领取'
    this.mark('ready', stand === Stand.READY)
    this.mark('claimed', stand === Stand.CLAIMED)
  }
}

function progressOf(task: string): [done: number, all: number] {
  const all = Number(TaskManager.getTaskConfigById(task)?.finishConditionPars[0] ?? 0)
  const record = TaskManager.getTaskById(task)
  const isDone = record?.status === TASK_STATUS.TASK_STATE_COMPLETE || TaskManager.hasFinishTask(task)
  return [isDone ? all : (record?.count[0] ?? 0), all]
}

/** The goals of a server's first seven days, in two lists, and what the number of goals brings. */
export default class SevenDayBeGodPanel extends UIPanel {
  readonly honour = this.part('prize/honour', EffectUIComp)
  readonly effect = this.part('prize/stage/effect', EffectUIComp)
  readonly model = this.part('prize/stage/model', RoleModelComp)
  readonly words = this.label('prize/words')
  readonly timer = this.part('prize/timer', TimerComp)
  readonly tab = this.part('tab', TabComp)
  readonly dots = this.tab.node.children.map(({ name }) => this.part(`tab/${name}`, RedPointComp))
  readonly goals = this.list('list', GoalRow)
  readonly prizes = [1, 2, 3].map(n => this.part(`prizes/item${n}`, GoalPrize))
  readonly bars = [1, 2].map(n => this.progress(`prizes/bar${n}`))
  isfirst = true
  readonly #places = new Places()

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = () => {
      this.#places.begin()
      this.goals.scrollTo(0)
      this.refreshPanel()
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SEVENDAYBEGOD, () => {
      this.#countDown()
      this.refreshPanel()
    })
    events.addEvent(EventType.SEVENDAYBEGOD_TASK_REFRESH, () => this.handleTaskChange())
  }
  override refresh(): void {
    this.isfirst = true
    this.tab.open(0)
    super.refresh()
  }
  override draw(): void {
    NetAPI.sendMsg(ProtoId.C_226)
  }

  /** From the moment on at which the server has told it. */
  #countDown(): void {
    const { time = 0 } = caches.sevenGodData ?? {}
    this.timer.clear()
    this.timer.init({ endText: '已结束', display: TimeDisplay.DISPLAY_11, onEnd: () => this.refreshPanel() })
    this.timer.countDown(time)
  }

  get #isOver(): boolean {
    return this.timer.isTimering() && this.timer.getCurTime() <= 0
  }

  refreshPanel(): void {
    this.#showPrize(this.tab.selectIndex)
    this.handleTaskChange()
  }
  #showPrize(tab: number): void {
    this.words.text = WORDS[tab] ?? ''
    this.effect.node.active = tab === 0
    this.model.node.active = this.honour.node.active = tab === 1
    if (tab === 0) {
      this.effect.play(GLIMPSE)
      return
    }
    const look = {
      clothId: GameUtils.getFashionShowId(PRIZE.clothes),
      weaponId: GameUtils.getFashionShowId(PRIZE.weapon),
      wingId: 0,
      fabaoId: 0,
      hunhuanLv: -1,
      zqHuanhuaLv: 0,
      // the dress has a head of its own
      hatId: 0,
      shieldId: -1,
    }
    this.model.showOnly(look)
    const title = Number(DataManager.getData('TitleCfg', PRIZE.title)?.resId ?? 0)
    if (title) this.honour.play(title)
  }

  handleTaskChange(): void {
    const tab = this.tab.selectIndex
    const isFirst = this.isfirst && caches.sevenGodData !== null
    if (isFirst) this.isfirst = false
    if (isFirst && tab === 0 && getSevenAccumulateStatus(0, LAST_GLIMPSE) !== 0) {
      this.tab.selectIndex = 1
      return
    }
    const ofTab = ({ taskType }: { taskType: number }) => taskType === TASK_TYPE.TASK_SEVENDAYGOD1 + tab
    const goals = rows('SevenDayBeGodCfg')
      .filter(ofTab)
      .map(row => this.#goalOf(tab, row))
    const place = ({ row, stand }: Goal) => this.#places.of(row.id, stand)
    this.goals.data = goals.toSorted((a, b) => place(a) - place(b))
    const done = goals.filter(({ stand }) => stand === Stand.CLAIMED).length
    const prizes = rows('SevenDayBeGodListCfg').filter(ofTab)
    for (const [i, slot] of this.prizes.entries()) {
      const row = prizes[i]
      slot.node.active = row !== undefined
      if (row)
        slot.show(
          row,
          done,
          getSevenAccumulateStatus(tab, row.id) !== 0,
          this.#isOver ? undefined : () => this.#claim(row.id, FOR_GOALS),
        )
    }
    for (const [i, bar] of this.bars.entries())
      bar.value = Math.min(1, Math.max(0, done - STEP * (i + 1)) / STEP)
  }

  #goalOf(tab: number, row: SevenDayGoalRow): Goal {
    const { id, taskId = [] } = row
    if (getSevenStatus(tab, id) !== 0) return { row, stand: Stand.CLAIMED, press: () => {} }
    if (this.#isOver) return { row, stand: Stand.MISSED, press: () => {} }
    if (getTaskStatus(taskId)) return { row, stand: Stand.READY, press: () => this.#claim(id, GOAL) }
    const next = taskId.find(task => !TaskManager.hasFinishTask(task)) ?? ''
    const press = () => {
      this.closeSelf()
      TaskManager.doTaskById(next)
    }
    return { row, stand: Stand.OPEN, press }
  }
  /** The new state comes by itself. */
  #claim(id: number, type: number): void {
    NetAPI.sendMsg(ProtoId.C_227, { id, type })
  }
}

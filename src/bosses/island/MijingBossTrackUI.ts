import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import type { Label } from '../../engine/page/Label'
import { Row } from '../../engine/page/View'
import { LabelScrollComp } from '../../ui/widgets/LabelScrollComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { TrackPanel } from '../track/TrackPanel'

const { GREEN, RED } = COLOR_CONST
/** The value of numbers that a report leaves out. */
const NONE = -1
/** The states of a lord. With any other one he hasn't appeared yet. */
const [ALIVE, FALLEN] = [0, 1]

type Report = Message<'KuaFuMiJingPanelInfo'>
type Lord = Report['list'][number]

class LordRow extends Row<Lord> {
  readonly LabelHScroll = this.part('LabelHScroll', LabelScrollComp)
  readonly txtName = this.label('LabelHScroll/Label')
  readonly txt_time = this.label('txt_time')

  show({ id, state }: Lord): void {
    this.txtName.text = DataManager.getData('MonsterCfg', id)?.name ?? ''
    const absence = state === FALLEN ? '已死亡' : '未刷新'
    this.txt_time.text = state === ALIVE ? '已刷新' : absence
    this.txt_time.color = state === ALIVE ? GREEN : RED
  }
}

/** The panel in the secret realm (BOSS秘境): its lords, the time left, and the player's points. */
export default class MijingBossTrack extends TrackPanel {
  static override readonly className: string = 'MijingBossTrack'

  protected override readonly asks = [ProtoId.C_184]
  readonly txtTimer = this.part('txtTimer', TimerComp)
  readonly txtScore = this.label('txtScore')
  readonly txtBaoXiang = this.label('txtBaoXiang')
  readonly listBoss = this.list('listBoss', LordRow)
  /** The time left in the first report. The countdown doesn't need those of later ones. */
  time = NONE

  override onLoad(): void {
    super.onLoad()
    this.title.text = 'BOSS秘境'
    EventProxy.create(this.node).addEvent(ProtoId.S_184, (result: number, report?: Report) => {
      if (result === 0 && report) this.#show(report)
      // the window of the townsman who exchanges points shows them, too
      EventUtils.instance.emit(EventType.MIJING_TRACK_UPDATE)
    })
  }

  #show({ time, score, glory, count, list }: Report): void {
    if (this.time === NONE) {
      this.time = time
      if (time > 0) this.txtTimer.countDown(time)
    }
    if (score !== NONE) {
      showCount(this.txtScore, score)
      GameAPI.me.mijingScore = score
    }
    if (glory !== NONE) GameAPI.me.duihuanRongyu = glory
    if (count !== NONE) showCount(this.txtBaoXiang, count)
    if (list.length) this.listBoss.data = list
  }
}

function showCount(label: Label, count: number): void {
  label.text = count
  label.color = count > 0 ? GREEN : RED
}

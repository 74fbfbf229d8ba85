import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { TrackPanel } from '../../bosses/track/TrackPanel'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { Label } from '../../engine/page/Label'
import { Row } from '../../engine/page/View'
import { LabelScrollComp } from '../../ui/widgets/LabelScrollComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { MapManager } from '../../world/map/MapManager'

const NONE = -1
const [HERE, AWAY] = ['#64ea1a', '#ff0202']
const [COME, AWAITED] = ['已刷新', '未刷新']

interface Foe {
  id: string
  /** When it is back; -1 while it is there, 0 while nobody knows. */
  backAt: number
}

class FoeRow extends Row<Foe> {
  readonly LabelHScroll = this.part('LabelHScroll', LabelScrollComp)
  readonly txtName = this.label('LabelHScroll/Label')
  readonly txt_time = this.label('txt_time')
  readonly timer = this.part('txt_time', TimerComp)

  show({ id, backAt }: Foe): void {
    this.timer.stop()
    this.txtName.text = DataManager.getData('MonsterCfg', id)?.name ?? ''
    const left = backAt - ServerTimeUtils.clientTime
    const isAwaited = backAt === 0
    const isAway = backAt > 0 && left > 0
    this.txt_time.text = isAwaited ? AWAITED : COME
    this.txt_time.color = isAwaited || isAway ? AWAY : HERE
    if (!isAway) return
    const arrive = () => {
      this.txt_time.color = HERE
    }
    this.timer.init({ endText: COME, onEnd: arrive })
    this.timer.countDown(left)
  }
}

/** In the contest between the servers: how many turtles are left, and who is there or when he comes. */
export default class KuaFuBossTrack extends TrackPanel {
  static override readonly className: string = 'KuaFuBossTrack'

  protected override readonly asks = [ProtoId.C_905]
  readonly txt_count = this.label('txt_count')
  readonly txt_king = this.label('txt_king')
  readonly monsters = this.list('monsters', FoeRow)
  readonly bosses = this.list('bosses', FoeRow)

  override onLoad(): void {
    super.onLoad()
    this.title.text = '跨服争霸'
    this.follow(ProtoId.S_905, state => this.#show(state))
  }

  /** From the lands of the contest back to the city between the servers. */
  protected override leave(): void {
    const world = MapManager.getInstance()
    if (world.isFromKuaFuZhengBaMap()) world.flyByTransfer2(world.crossMainCity())
    else super.leave()
  }

  #show({ count, counter, list, charlist }: Message<'KuafuCityBossResp'>): void {
    if (count !== NONE) {
      showCount(this.txt_count, count)
      if (counter !== NONE) showCount(this.txt_king, counter)
    }
    // rows are drawn again while one scrolls: they know the moment, not what was left of it
    const foes = (rows: typeof list) =>
      rows.map(({ id, state }) => {
        const left = Number(state)
        return { id, backAt: left > 0 ? ServerTimeUtils.clientTime + left : left }
      })
    if (list.length) this.monsters.data = foes(list)
    if (charlist.length) this.bosses.data = foes(charlist)
  }
}

function showCount(label: Label, count: number): void {
  label.text = count
  label.color = count > 0 ? COLOR_CONST.GREEN : COLOR_CONST.RED
}

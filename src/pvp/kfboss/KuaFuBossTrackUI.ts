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

/** The value of numbers that a message leaves out. */
const NONE = -1
/** The colours for enemies that are alive, and for those that aren't. */
const [ALIVE_COLOR, ABSENT_COLOR] = ['#64ea1a', '#ff0202']
/** The texts for both. */
const [ALIVE_TEXT, ABSENT_TEXT] = ['已刷新', '未刷新']

interface Foe {
  id: string
  /** When it appears, by the client's clock; -1 if it is alive, 0 if its time isn't known yet. */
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
    const isTimeUnknown = backAt === 0
    const isCountingDown = backAt > 0 && left > 0
    this.txt_time.text = isTimeUnknown ? ABSENT_TEXT : ALIVE_TEXT
    this.txt_time.color = isTimeUnknown || isCountingDown ? ABSENT_COLOR : ALIVE_COLOR
    if (!isCountingDown) return
    const onEnd = () => {
      this.txt_time.color = ALIVE_COLOR
    }
    this.timer.init({ endText: ALIVE_TEXT, onEnd })
    this.timer.countDown(left)
  }
}

/** The panel in the contest between the servers (跨服争霸): the turtles left, and the state of the king and the bosses. */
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

  /** Leaves to the cross-server city, if the map belongs to it. */
  protected override leave(): void {
    const world = MapManager.getInstance()
    if (world.isFromKuaFuZhengBaMap()) world.flyByTransfer2(world.crossMainCity())
    else super.leave()
  }

  #show({ count: turtles, counter: kings, list, charlist }: Message<'KuafuCityBossResp'>): void {
    // a message without the number of turtles says nothing about the kings either
    if (turtles !== NONE) {
      showCount(this.txt_count, turtles)
      if (kings !== NONE) showCount(this.txt_king, kings)
    }
    // rows are drawn again while the player scrolls, so they keep the moment instead of the time left
    const foes = (rows: typeof list) =>
      rows.map(({ id, state }) => {
        const left = Number(state)
        return { id, backAt: left > 0 ? ServerTimeUtils.clientTime + left : left }
      })
    // an empty list leaves the one that is shown
    if (list.length) this.monsters.data = foes(list)
    if (charlist.length) this.bosses.data = foes(charlist)
  }
}

function showCount(label: Label, count: number): void {
  label.text = count
  label.color = count > 0 ? COLOR_CONST.GREEN : COLOR_CONST.RED
}

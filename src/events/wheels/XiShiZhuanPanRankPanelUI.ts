import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import type { ActivityRow } from '../../activities/pages/ActivityPage'
import { DataManager } from '../../config/DataManager'
import { DateUtils, TimeDisplay } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { wallHour } from '../../core/wallTime'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'

type Place = Message<'XishiRank'>

/** The name in the player's own row. */
const OWN_ROW = '#'
const MEDAL_COUNT = 3

class PlaceRow extends Row<Place> {
  readonly imgRank = this.sprite('imgRank')
  readonly txtRank = this.label('txtRank')
  readonly txtName = this.label('txtName')
  readonly txtCount = this.label('txtCount')

  show({ name, rank, count }: Place): void {
    const hasMedal = rank >= 1 && rank <= MEDAL_COUNT
    this.imgRank.node.active = hasMedal
    this.txtRank.node.active = !hasMedal
    if (hasMedal) this.imgRank.frame = `baye_jx_rank${rank - 1}`
    else this.txtRank.text = rank > 0 ? `第${rank}名` : '未上榜'
    this.txtName.text = name === OWN_ROW ? `(我)${GameAPI.selfName}` : name
    this.txtCount.text = `${count}次`
  }
}

/** The weekly ranking by draws on the wheel of rare prizes. */
export default class XiShiZhuanPanRankPanel extends UIPanel {
  static override readonly className: string = 'XiShiZhuanPanRankPanel'

  readonly rankList = this.list('rankList', PlaceRow)
  readonly itemReward = this.part('itemReward', ItemCell)
  readonly txtReward = this.rich('txtReward')
  readonly timer = this.part('timer', TimerComp)
  #activity: string | undefined

  override refresh(row?: ActivityRow): void {
    this.txtReward.text = '<color=#DACEB8>排名第一玩家可获得</color><color=#64ea1a>“超级幸运星”</color>'
    const award = DataManager.getData('xishiTurntableConstCfg', 'mailAward')?.value
    if (award) this.itemReward.init({ id: String(award), count: 1 }, { showBinded: false })
    this.timer.init({ text: '剩余时间：{0}', endText: '已结束', display: TimeDisplay.DISPLAY_11 })
    this.#activity = row?.id
    super.refresh()
  }
  override draw(): void {
    this.timer.countDown(endOfWeek(ServerTimeUtils.svrCurTime) - ServerTimeUtils.svrCurTime)
    if (!this.#activity) return
    this.request(ProtoId.C_284, { id: this.#activity }, reply => {
      const { ranks, rank, count } = reply
      this.rankList.data = [...ranks, { name: OWN_ROW, rank, count }]
    })
  }
}

/** The last second of Sunday, in ms. */
function endOfWeek(now: number): number {
  const daysToSunday = (7 - DateUtils.getWeek(now)) % 7
  return wallHour(now, 24, 0, daysToSunday) - 1_000
}

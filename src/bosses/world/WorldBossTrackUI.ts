import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { MyUtils } from '../../core/MyUtils'
import { StringUtils } from '../../core/StringUtils'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { LabelScrollComp } from '../../ui/widgets/LabelScrollComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { TrackPanel } from '../track/TrackPanel'

class Place extends Row<Message<'GiantScore'>> {
  readonly txt_rank = this.label('txt_rank')
  readonly LabelHScroll = this.part('LabelHScroll', LabelScrollComp)
  readonly txtName = this.label('LabelHScroll/Label')
  readonly txt_score = this.label('txt_score')

  show({ name, score }: Message<'GiantScore'>, index: number): void {
    this.txt_rank.text = index + 1
    this.txtName.text = StringUtils.formatScrollStr(GameUtils.getRealName(name))
    this.txt_score.text = MyUtils.formatNum(score)
  }
}

/** The panel at the world boss (世界首领): the ranking by damage, and the time left. */
export default class WorldBossTrack extends TrackPanel {
  static override readonly className: string = 'WorldBossTrack'

  protected override readonly asks = [ProtoId.C_169]
  readonly time = this.part('time', TimerComp)
  readonly ranking = this.list('ranking', Place)
  readonly txt_own_rank = this.label('txt_own_rank')
  readonly txt_own_score = this.label('txt_own_score')
  readonly btn_reward = this.button('btn_reward', () =>
    UIManager.instance?.showPanel(PANEL_ID.WorldBossRankPanel),
  )

  override onLoad(): void {
    super.onLoad()
    this.title.text = '世界首领'
    this.time.init({ endText: '00:00', display: TimeDisplay.Display_3 })
    EventProxy.create(this.node).addEvent(EventType.WORLD_BOSS_INFO_CHANGE, state => this.#show(state))
  }

  #show({ damageList, rank, damage, time }: Message<'WorldBossPanelResponse'>): void {
    if (damageList.length) this.ranking.data = damageList
    this.txt_own_rank.text = String(rank)
    this.txt_own_score.text = MyUtils.formatNum(damage)
    this.time.countDown(time)
  }
}

import { ProtoId } from '../../../protocol/ids'
import { TrackPanel } from '../../bosses/track/TrackPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { hideCapture, showCapture } from '../flags/captures'
import { Gates } from '../Gates'
import { marchToFlag } from '../march'
import { LandRow } from './LandRow'

class GoalRow extends LandRow {
  /** The gates of the map, which hold the player back until the war begins. */
  gates: Gates | undefined
  readonly btn_go = this.button('btn_go', () => {
    const { id } = this.data ?? {}
    if (id) this.gates?.pass(() => marchToFlag(id))
  })
}

/** The panel in the war for the four lands (领土争夺): their owners, and the time left. */
export default class LingtuzhengduoTrack extends TrackPanel {
  static override readonly className: string = 'LingtuzhengduoTrack'

  protected override readonly asks = [ProtoId.C_130]
  readonly timer = this.part('txt_time', TimerComp)
  readonly lands = this.list('lands', GoalRow)
  readonly #gates = new Gates(this, '{0}后领土争夺战开始！')

  override onLoad(): void {
    super.onLoad()
    this.title.text = '领土争夺'
    this.timer.init({ endText: '00:00:00' })
    this.follow(ProtoId.S_130, ({ time, canUseTime, list }) => {
      if (time) this.timer.countDown(time)
      this.#gates.openIn(canUseTime)
      this.lands.data = list
      for (const row of this.lands.rows) row.gates = this.#gates
    })
    this.follow(ProtoId.S_133, showCapture)
    this.own(hideCapture)
  }
}

import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { UIPanel } from '../../ui/panels/UIPanel'
import AwardList from './AwardList'
import { dayRewards, TAKEN, towerState } from './sky'

/** The window of the daily rewards, which depend on the cleared layers. */
export default class TongTianTaAwardView extends UIPanel {
  static override readonly className: string = 'TongTianTaAwardView'

  readonly awards = this.part('awards', AwardList)

  override draw(): void {
    const { layers, status } = towerState() ?? {}
    this.awards.rows.data = dayRewards(rows('EveryDayAwardCfg'), layers, status).map(
      ({ row: { index, reward }, hindrance }) => ({
        layers: index,
        reward,
        hindrance,
        // only the reward for the player's own layers has no hindrance, and `status` is about that one
        isTaken: status === TAKEN,
        claim: () => this.#claim(),
      }),
    )
  }

  #claim(): void {
    NetAPI.sendMsgCallBack(ProtoId.C_188, undefined, (reply, result) => {
      const record = towerState()
      if (result !== 0 || !reply || !record) return
      record.status = reply.status
      if (this.isValid) this.draw()
      EventUtils.instance.emit(EventType.TTT_REWARD_STATUS)
    })
  }
}

import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UIPanel } from '../../ui/panels/UIPanel'
import AwardList from './AwardList'
import { clearedLayers, TAKEN, towerState } from './sky'

/** The window of the chests, which open once for a number of cleared layers. */
export default class TongTianTaBossAwardView extends UIPanel {
  static override readonly className: string = 'TongTianTaBossAwardView'

  readonly awards = this.part('awards', AwardList)

  override draw(): void {
    const awards = (towerState()?.rewards ?? []).flatMap(({ id, status }) => {
      const row = DataManager.getData('BossAwardCfg', id)
      if (!row) return []
      const { layers, reward } = row
      const hindrance = layers > clearedLayers() ? '暂未到达' : undefined
      return { layers, reward, hindrance, isTaken: status === TAKEN, claim: () => this.#claim(id) }
    })
    // first the rewards that can be claimed, then those that can't yet, and last the claimed ones
    const orderOf = ({ hindrance, isTaken }: (typeof awards)[number]) => {
      if (isTaken) return 2
      return hindrance ? 1 : 0
    }
    this.awards.rows.data = awards.sort((a, b) => orderOf(a) - orderOf(b))
  }

  #claim(id: number): void {
    NetAPI.sendMsgCallBack(ProtoId.C_189, { id }, (reply, result) => {
      const entry = towerState()?.rewards.find(reward => reward.id === id)
      if (result !== 0 || !reply || !entry) return
      entry.status = reply.status
      if (this.isValid) this.draw()
      EventUtils.instance.emit(EventType.TTT_REWARD_STATUS)
    })
  }
}

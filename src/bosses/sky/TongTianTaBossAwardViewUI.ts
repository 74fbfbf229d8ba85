import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UIPanel } from '../../ui/panels/UIPanel'
import AwardList from './AwardList'
import { cleared, TAKEN, tower } from './sky'

/** The one-time rewards of former holders of the layers that one has cleared. */
export default class TongTianTaBossAwardView extends UIPanel {
  static override readonly className: string = 'TongTianTaBossAwardView'

  readonly awards = this.part('awards', AwardList)

  override draw(): void {
    const awards = (tower()?.rewards ?? []).flatMap(({ id, status }) => {
      const row = DataManager.getData('BossAwardCfg', id)
      if (!row) return []
      const { layers, reward } = row
      const away = layers > cleared() ? '暂未到达' : undefined
      return { layers, reward, away, isTaken: status === TAKEN, claim: () => this.#claim(id) }
    })
    // what waits comes first, what is taken last
    const rank = ({ away, isTaken }: (typeof awards)[number]) => (isTaken ? 2 : away ? 1 : 0)
    this.awards.rows.data = awards.sort((a, b) => rank(a) - rank(b))
  }

  #claim(id: number): void {
    NetAPI.sendMsgCallBack(ProtoId.C_189, { id }, (reply, result) => {
      const entry = tower()?.rewards.find(one => one.id === id)
      if (result !== 0 || !reply || !entry) return
      entry.status = reply.status
      if (this.isValid) this.draw()
      EventUtils.instance.emit(EventType.TTT_REWARD_STATUS)
    })
  }
}

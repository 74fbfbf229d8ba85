import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { NetAPI } from '../../core/net/NetAPI'
import { UIBase } from '../../ui/panels/UIBase'
import BossDens from '../bagua/BossDens'
import type { Holder } from '../bagua/holders'

/** The mountain of the holy beasts: one enters it at its foot, and climbs. */
export default class ShengShouBossView extends UIBase {
  static override readonly className: string = 'ShengShouBossView'

  readonly showType = 7
  readonly dens = this.part('dens', BossDens)
  initial_index = 0
  /** He has paid, and may come back. */
  #isPaid = false

  override onLoad(): void {
    super.onLoad()
    const { dens } = this
    dens.txtCdt.text = '自山麓入山，过山门登临'
    dens.onBoss = boss => this.#price(boss)
    dens.onPlace = ({ jinru: map = '' }, index) => {
      this.initial_index = index
      dens.btn_tz.node.active = index === 0
      dens.txtCdt.node.active = index !== 0
      NetAPI.sendMsgCallBack(ProtoId.C_903, { map }, (reply, result) => {
        if (reply) this.#isPaid = reply.paid > 0
        dens.answer(index, result, reply)
      })
    }
  }

  override refresh(): void {
    const places = (DataManager.getDatas('XiyouBossShowCfg') ?? [])
      .filter(({ tabType }) => tabType === this.showType)
      .sort((a, b) => a.subType - b.subType)
    this.dens.offer(places, this.initial_index)
  }
  override draw(): void {
    this.dens.draw()
  }

  /** What the gate of its map takes. */
  #price({ row: { mapId } }: Holder): void {
    const { cost } = this.dens
    const { intoCostMagicAttr = [], intoCostMagicAttrPars = [] } =
      DataManager.getData('MapPublicCfg', mapId) ?? {}
    const [id = '', count] = intoCostMagicAttrPars[0]?.split(',') ?? []
    cost.node.active = intoCostMagicAttr.length > 0 && id !== '' && !this.#isPaid
    if (cost.node.active) cost.init(id, Number(count), { showAdd: true })
  }
}

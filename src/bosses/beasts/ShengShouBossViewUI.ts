import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { UIBase } from '../../ui/panels/UIBase'
import BossDens from '../bagua/BossDens'
import type { DenBoss } from '../bagua/denBosses'

/** The page about the mountain of the holy beasts (圣兽山). Players enter it at its foot, and climb from map to map. */
export default class ShengShouBossView extends UIBase {
  static override readonly className: string = 'ShengShouBossView'

  /** The `tabType` of its dens in `XiyouBossShowCfg`. */
  readonly showType = 7
  readonly dens = this.part('dens', BossDens)
  /** The index of the chosen den, which stays chosen when the page opens again. */
  initial_index = 0
  /** The player has paid for his stay, and may come back without paying. */
  #isPaid = false

  override onLoad(): void {
    super.onLoad()
    const { dens } = this
    dens.txtCdt.text = '自山麓入山，过山门登临'
    dens.onBoss = boss => this.#showPrice(boss)
    dens.onDen = ({ jinru: map = '' }, index) => {
      this.initial_index = index
      // only the first map, at the foot, can be entered from here
      dens.btn_tz.node.active = index === 0
      dens.txtCdt.node.active = index !== 0
      NetAPI.sendMsgCallBack(ProtoId.C_903, { map }, (reply, result) => {
        if (reply) this.#isPaid = reply.paid > 0
        dens.answer(index, result, reply)
      })
    }
  }

  override refresh(): void {
    const dens = rows('XiyouBossShowCfg')
      .filter(({ tabType }) => tabType === this.showType)
      .sort((a, b) => a.subType - b.subType)
    this.dens.offer(dens, this.initial_index)
  }
  override draw(): void {
    this.dens.draw()
  }

  /** Shows the price of entering the map of a boss. */
  #showPrice({ row: { mapId } }: DenBoss): void {
    const { cost } = this.dens
    const { intoCostMagicAttr = [], intoCostMagicAttrPars = [] } =
      DataManager.getData('MapPublicCfg', mapId) ?? {}
    const [id = '', count] = intoCostMagicAttrPars[0]?.split(',') ?? []
    cost.node.active = intoCostMagicAttr.length > 0 && id !== '' && !this.#isPaid
    if (cost.node.active) cost.init(id, Number(count), { showAdd: true })
  }
}

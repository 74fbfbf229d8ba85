import { caches } from '../../activities/checks/caches'
import { endOf } from '../../activities/offers/weapons'
import { RewardCell, type RewardItem } from '../../activities/pages/RewardRow'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { RechargeManager } from '../recharge/RechargeManager'

/** The window of an offer for hidden weapons (暗器福利), with the weapon that it is for. It is open for a short time. */
export default class AnQiFuLiPanel extends UIPanel {
  readonly anqiName = this.label('anqiName')
  readonly attrComp = this.part('attrComp', AttrBaseComp)
  readonly txtSkillDesc = this.rich('txtSkillDesc')
  /** The items that the weapon gives its owner each day. */
  readonly items2 = this.list('items2', RewardCell)
  /** The items of the offer. */
  readonly items = this.list('items', RewardCell)
  readonly txtTime = this.part('txtTime', TimerComp)
  readonly btnBuy = this.button('btnBuy', () => this.#buy())

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.EVENT_ANQIFULI, () => this.draw())
  }

  /** The offer to show. Without one the window closes. */
  #offer() {
    const current = caches.anqiFuLi
    const offer = current && DataManager.getData('AnQiFuLiCfg', current.id)
    if (current && offer) return { ...offer, end: endOf(current) }
    MyLog.log('暗器数据为空')
    this.closeSelf()
    return null
  }

  override draw(): void {
    const offer = this.#offer()
    if (!offer) return
    const weapon = DataManager.getData('AnQiCfg', offer.anqiId)
    const gift = DataManager.getData('GiftCfg', offer.getPar)
    this.anqiName.text = `${weapon?.name ?? ''}属性`
    this.attrComp.init(weapon?.magic ?? null, weapon?.magicPars ?? null)
    this.txtSkillDesc.text = weapon?.skill_desc ?? ''
    this.items2.data = (weapon?.reward ?? []) as readonly RewardItem[]
    this.items.data = gift?.itemId ?? []
    this.btnBuy.text = `${gift?.price}元`
    const left = Math.max(0, offer.end - ServerTimeUtils.getSvrTime())
    this.btnBuy.node.active = left > 0
    this.txtTime.clear()
    this.txtTime.init({
      text: '剩余时间：{0}',
      endText: '已结束',
      onEnd: () => {
        this.btnBuy.node.active = false
      },
    })
    this.txtTime.countDown(left)
  }
  #buy(): void {
    const offer = this.#offer()
    if (offer) RechargeManager.sendRechargeById(String(offer.getPar))
  }
}

import '../../cultivation/growth/looks.css'
import { Pay, priceOf } from '../../activities/offers/pay'
import { canPay, priceText, purchase } from '../../activities/offers/purchase'
import { limitText } from '../../activities/pages/OfferRow'
import { RewardCell } from '../../activities/pages/RewardRow'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { SubActiveRow } from '../../activities/tables'
import { SkillManager } from '../../combat/skills/SkillManager'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS, POP_CHECK_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { rows } from '../../core/rowQueries'
import { LookRow } from '../../cultivation/growth/LookRow'
import LookStage from '../../cultivation/growth/LookStage'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import { UIBase } from '../../ui/panels/UIBase'
import type { HuoBanSkinRow } from '../../world/tables'
import { skinLevel } from './partner'

/** The offer of an activity: each sells a single thing. */
const offerIn = (activity = ''): SubActiveRow | undefined =>
  ActiveConfigManager.getOpenSvrSubActive(activity)[0]
const stateOf = ({ pid, id }: SubActiveRow) => ActiveManager.instance.getSubActiveData(pid, id)

/** The player has the skin already, or has bought its item. */
function isOwned({ id, zanzhuidid }: HuoBanSkinRow): boolean {
  const sale = offerIn(zanzhuidid)
  return skinLevel(id) > 0 || (sale !== undefined && stateOf(sale)?.status === ACTIVE_STATUS.Active_HasGet)
}

/** The page that sells skins for the partner, and items that raise the ones the player owns. */
export default class PetUpView extends UIBase {
  readonly listSkin = this.list('listSkin', LookRow)
  readonly stage = this.part('stage', LookStage)
  readonly imgSkill = this.sprite('imgSkill')
  readonly txtSkillDesc = this.label('txtSkillDesc')
  readonly attrs = this.part('attrs', AttrBaseComp)
  readonly txtDesc = this.rich('txtDesc')
  readonly goods = this.list('goods', RewardCell)
  readonly xiangou = this.rich('xiangou')
  readonly btnBuy = this.button('btnBuy', () => this.#buy())
  /** The index of the chosen skin in the list. */
  #index = 0

  override onLoad(): void {
    super.onLoad()
    this.listSkin.selectedCallBack = (_row, index) => {
      this.#index = index
      this.#drawSkin()
      this.#requestState()
    }
    const events = EventProxy.create(this.node)
    // after any payment the server knows the new state of the offers
    events.addEvent(EventType.RECHARGE_SUCCESS, () => this.#requestState())
    for (const event of [EventType.PARTNER_CHANGE, EventType.ACTIVE_STATUS_CHANGE])
      events.addEvent(event, () => this.#drawSkinList())
  }
  override refresh(index?: unknown): void {
    this.#index = Number(index) || 0
    super.refresh()
  }
  override draw(): void {
    this.#drawSkinList()
    this.#requestState()
  }

  get #skin(): HuoBanSkinRow | undefined {
    return rows('HuoBanSkinCfg')[this.#index]
  }
  get #offer(): SubActiveRow | undefined {
    const skin = this.#skin
    return skin && offerIn(isOwned(skin) ? skin.jinhuaid : skin.zanzhuidid)
  }

  #requestState(): void {
    const { zanzhuidid, jinhuaid } = this.#skin ?? {}
    for (const id of [zanzhuidid, jinhuaid])
      if (id)
        ActiveManager.instance.sendMsg(id, (_, reply, result) => {
          if (result !== 0 || !reply || !this.isValid) return
          ActiveManager.instance.saveRewardStates(id, reply)
          this.#drawSkinList()
        })
  }

  #drawSkinList(): void {
    this.listSkin.data = rows('HuoBanSkinCfg').map(skin => ({
      name: skin.name,
      item: DataManager.getData('HuoBanSkinLevelCfg', `${skin.id}_0`)?.needItem?.[0]?.[0] ?? '',
      isOwned: isOwned(skin),
      isDue: false,
      state: isOwned(skin) ? '可进化' : '未拥有',
    }))
    this.listSkin.selectedId = this.#index
    this.#drawSkin()
  }
  #drawSkin(): void {
    const [skin, offer] = [this.#skin, this.#offer]
    if (!skin || !offer) return
    const hasSkin = isOwned(skin)
    const level = DataManager.getData('HuoBanSkinLevelCfg', (hasSkin ? skin.pifuMaxlv : skin.pifulv) ?? '')
    // owners see the skin at its highest level
    this.stage.show({
      name: `${skin.name} · ${level?.lv ?? 1}星`,
      beast: hasSkin ? skin.maxLvRes : skin.bigresWeapon,
    })
    this.txtSkillDesc.text = level?.skilldesc ?? ''
    void this.imgSkill.load(SkillManager.getSkillIcon(level?.skillIcon ?? '', 'big'))
    // attributes for the player, and the first one for the partner itself
    const { magicAttr = [], magicAttrPars = [], hbMaigicAttr = [], hbMaigicAttrPars = [] } = level ?? {}
    this.attrs.init(
      [...magicAttr, ...hbMaigicAttr.slice(0, 1)],
      [...magicAttrPars, ...hbMaigicAttrPars.slice(0, 1)],
    )
    this.txtDesc.text = hasSkin ? (offer.desc ?? '') : format(Lang.pet_buy_desc, skin.name)
    this.goods.data = offer.awardMagicPars ?? []
    const total = offer.receiveCount || offer.personCount
    const left = total ? total - (stateOf(offer)?.count ?? 0) : Infinity
    this.xiangou.text = limitText({ row: offer, limit: total ? [left, total] : null })
    const price = priceOf(offer)
    // the text for real money is complete
    this.btnBuy.text = price[0] === Pay.REAL_MONEY ? priceText(price) : `${priceText(price)}购买`
    this.btnBuy.interactable = left > 0
    this.btnBuy.mark('news', canPay(price) && this.btnBuy.interactable)
  }

  #buy(): void {
    const offer = this.#offer
    if (!offer) return
    const { pid, id } = offer
    purchase({
      price: priceOf(offer),
      from: { id: pid, subid: id },
      check: POP_CHECK_CONST.KAIFUHUODONG_BUYGIFT,
      order: () => ActiveManager.instance.sendMsgReward(pid, id, () => this.#requestState()),
    })
  }
}

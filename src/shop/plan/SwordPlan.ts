import { ProtoId } from '../../../protocol/ids'
import { checkChaoZhiHaoLiRed, nextGift, totalPaidCents } from '../../activities/checks/giftsAndSwords'
import { checkIsShowSubOpenActivity } from '../../activities/checks/visibility'
import { priceOf } from '../../activities/offers/pay'
import { canPay, priceText } from '../../activities/offers/purchase'
import { isWaitingForRoom } from '../../activities/offers/waiting'
import { RewardCell } from '../../activities/pages/RewardRow'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { GiftStep, SubActiveRow } from '../../activities/tables'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS, COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { includesMoney } from '../../core/purse'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { ItemManager } from '../../items/things/ItemManager'
import { PfManger } from '../../platform/channel/PfManger'
import { MsgManager } from '../../ui/notices/MsgManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { KeptOrder } from '../../ui/widgets/KeptOrder'
import { RechargeManager } from '../recharge/RechargeManager'

/** The activities of the swords. */
const GROUP = 'bfjh'
/** The title of the page with the gifts for recharges. */
const GIFTS_TITLE = '攻速戒指'
/** The number by which links open the page of the gifts for recharges, wherever its tab is. */
const GIFTS_PAGE = 4
/** The positions of gifts: claimed ones come last. */
const [CLAIMABLE, CLAIMED] = [0, 1]
const { Active_HasGet } = ACTIVE_STATUS
const { GREEN, RED, GRAY, DEFAULT_MAIN } = COLOR_CONST
/** The icons of the swords, in their order. */
const pictures = ['broadsword', 'winged-sword', 'relic-blade', 'sword-altar'] as const

/** A step of the plan: one sword. */
interface Step {
  /** Its position in the plan, and also among the tabs, since the swords appear in their order. */
  index: number
  name: string
  /** The sale for real money and, in some editions, the one for charms. */
  rows: readonly SubActiveRow[]
  isBought: boolean
}
interface Page {
  text: string
  isDue: boolean
  /** The sword; undefined on the page with the gifts for recharges. */
  step?: Step
}

class PageTab extends Row<Page> {
  readonly caption = this.label('label')
  show({ text, isDue }: Page): void {
    this.caption.text = text
    this.mark('news', isDue)
  }
}

class GiftRow extends Row<GiftStep> {
  readonly txt_condition = this.rich('txt_condition')
  readonly rewardNode = this.list('rewardNode', RewardCell)
  readonly btn_tz = this.button('btn_tz', () => this.#claim())
  readonly img_ylq = this.child('img_ylq')

  show({ gear, needRmb, rebate_item }: GiftStep): void {
    const isClaimed = gear < nextGift()
    const lacking = isClaimed ? 0 : Math.max(0, Math.ceil((needRmb - totalPaidCents()) / 100))
    this.txt_condition.text = format(Lang.chaozhi_gift1, lacking ? RED : GREEN, lacking)
    this.rewardNode.data = rebate_item
    this.img_ylq.active = isClaimed
    this.btn_tz.node.active = !isClaimed
    this.btn_tz.text = lacking ? '未达成' : '领取奖励'
    this.btn_tz.interactable = !lacking && gear === nextGift()
    this.btn_tz.mark('news', !lacking && gear === nextGift())
  }
  #claim(): void {
    const { gear } = this.data
    if (gear > nextGift()) MsgManager.showError('e_chaozhihaoli')
    else NetAPI.sendMsg(ProtoId.C_233, { step: gear })
  }
}

/** The plan of the four swords (四剑), which are bought one after the other, and the gifts for recharges (超值豪礼). */
export default class SwordPlan extends ComponentBase {
  static override readonly className: string = 'SwordPlan'

  readonly tab_list = this.list('tab_list', PageTab)
  readonly bafuNode = this.child('bafuNode')
  readonly sword = this.sprite('bafuNode/sword')
  readonly title = this.label('bafuNode/title')
  readonly btn_tips = this.rich('bafuNode/btn_tips')
  readonly items = this.list('bafuNode/items', RewardCell)
  readonly buy_box = this.child('bafuNode/buy_box')
  readonly buy_btn = this.button('bafuNode/buy_box/buy_btn', () => this.#pay())
  readonly gold_buy_btn = this.button('bafuNode/buy_box/gold_buy_btn', () => this.#payWithCharms())
  /** The note that a purchase for charms brings no red packet for recharges. */
  readonly note = this.child('bafuNode/note')
  readonly received = this.child('bafuNode/received')
  readonly bfEffect_sult = this.rich('bafuNode/bfEffect_sult')
  readonly topup_list = this.list('topup_list', GiftRow)
  /** Whether the swords are also sold for charms. */
  #hasCharms = false
  /** All swords, even those that have no tab yet. */
  #all: Step[] = []
  /** The swords that have a tab. */
  #steps: Step[] = []
  /** The sword on the open page; undefined while the gifts are shown. */
  #shown: Step | undefined
  readonly #order = new KeptOrder()

  override onLoad(): void {
    super.onLoad()
    this.tab_list.selectedCallBack = (_tab, _index, _before, page) => page && this.#select(page)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.RECHARGE_SUCCESS, () => this.draw())
    events.addEvent(EventType.CHAOZHI_GIFT_CHANGE, () => {
      this.#drawTabs()
      this.#drawGifts()
    })
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (this.#hasCharms && includesMoney(changes)) {
        this.#drawTabs()
        if (this.#shown) this.#drawSword(this.#shown)
      }
      if (!(ATT.attr_totalRechargeGold in changes)) return
      this.#drawTabs()
      this.#drawGifts()
    })
  }

  open(page: unknown, { hasCharms = false } = {}): void {
    this.#order.reset()
    this.#hasCharms = hasCharms
    this.#read()
    this.#drawTabs()
    const showsGifts = Number(page) === GIFTS_PAGE || !this.#steps.length
    // the tab of the gifts comes after those of the swords
    this.tab_list.select(showsGifts ? this.#steps.length : this.#nextIndex())
    this.draw()
  }

  /** Draws what is known, and requests the state of the swords. */
  draw(): void {
    if (!this.#shown) this.#drawGifts()
    for (const { id } of ActiveConfigManager.getOpenSvrByHdId(GROUP))
      ActiveManager.instance.sendMsg(id, (_, reply, result) => {
        if (result !== 0 || !reply || !this.isValid) return
        ActiveManager.instance.saveRewardStates(id, reply)
        const before = this.#nextIndex()
        this.#read()
        this.#drawTabs()
        RedPointManager.getInstance().checkRedPointById(RedPointId.bafuzhuli)
        if (!this.#shown) {
          // more swords may be shown now, so that the tab of the gifts has moved
          this.tab_list.selectedId = this.#steps.length
          return
        }
        // after a purchase the next sword is shown
        if (this.#nextIndex() === before) this.#drawSword(this.#steps[this.#shown.index] ?? this.#shown)
        else this.tab_list.select(this.#nextIndex())
      })
  }

  #read(): void {
    const manager = ActiveManager.instance
    const hasPaid = GameAPI.numberOf(ATT.attr_ZRMB) > 0
    const all = ActiveConfigManager.getOpenSvrByHdId(GROUP).map(({ id, activeName = '' }, index): Step => {
      const offers = ActiveConfigManager.getOpenSvrSubActive(id)
      const isBought = offers.some(row => manager.getSubActiveStatus(id, row.id) === Active_HasGet)
      return { index, name: activeName, rows: offers, isBought }
    })
    // in Drovan editions they appear one by one, after a first payment
    const isShown = (step: Step) =>
      hasPaid && step.rows.some(({ pid, id }) => checkIsShowSubOpenActivity(pid, id))
    this.#all = all.filter(step => step.rows.length > 0)
    this.#steps = this.#all.filter(step => !PfManger.isDrovan || isShown(step))
  }
  /** The index of the next sword to buy; of the last one if all were bought. */
  #nextIndex(): number {
    const next = this.#steps.findIndex(({ isBought }) => !isBought)
    return next < 0 ? this.#steps.length - 1 : next
  }

  #drawTabs(): void {
    const next = this.#steps[this.#nextIndex()]
    const areGiftsDue = SysOpenManager.instance.isOpenById('so_chaozhihaoli') && checkChaoZhiHaoLiRed()
    this.tab_list.data = [
      ...this.#steps.map(step => ({
        text: step.name,
        isDue:
          this.#hasCharms && step === next && !step.isBought && step.rows.some(row => canPay(priceOf(row))),
        step,
      })),
      { text: GIFTS_TITLE, isDue: areGiftsDue },
    ]
  }

  #select({ step }: Page): void {
    if (step && step.index > this.#nextIndex()) {
      MsgManager.showErrorText(`请先购买${this.#steps[step.index - 1]?.name}`)
      this.tab_list.select(this.#nextIndex())
      return
    }
    this.#shown = step
    this.bafuNode.active = step !== undefined
    this.topup_list.node.active = !step
    if (step) this.#drawSword(step)
    else this.#drawGifts()
  }

  #drawSword(step: Step): void {
    this.#shown = step
    const [money, charms] = step.rows
    if (!money) return
    const priceInMoney = priceOf(money)
    // a price in real money names the gift instead of an amount
    const [, giftId] = priceInMoney
    this.sword.frame = `prize/${pictures[step.index] ?? pictures[0]}`
    this.title.text = step.name
    this.items.data = money.awardMagicPars ?? []
    this.btn_tips.text = skillText(money, step.isBought)
    this.buy_box.active = !step.isBought
    this.received.active = step.isBought
    this.buy_btn.text = priceText(priceInMoney)
    // a sword that is paid for with money, and only waits for room in the bag, isn't sold again
    const isForCharms = this.#hasCharms && charms !== undefined && !isWaitingForRoom(giftId)
    this.gold_buy_btn.node.active = isForCharms
    this.note.active = isForCharms && !step.isBought
    if (charms) {
      this.gold_buy_btn.text = priceText(priceOf(charms))
      this.gold_buy_btn.mark('news', canPay(priceOf(charms)))
    }
    const bought = this.#all.filter(({ isBought }) => isBought).length
    const names = this.#all.map(({ name, isBought }) =>
      HtmlUtils.setColor(name, isBought ? GREEN : DEFAULT_MAIN),
    )
    const count = HtmlUtils.setColor(bought, bought === this.#all.length ? GREEN : RED)
    this.bfEffect_sult.text = `${names.join('　')}<br/>激活进度: ${count}/${this.#all.length}`
  }

  /** Draws the gifts for recharges: those that can still be claimed come first. */
  #drawGifts(): void {
    const positionOf = ({ gear }: GiftStep) =>
      this.#order.positionOf(gear, gear < nextGift() ? CLAIMED : CLAIMABLE)
    this.topup_list.data = rows('ChaoZhiCfg').toSorted((a, b) => positionOf(a) - positionOf(b))
  }

  #pay(): void {
    const [money] = this.#shown?.rows ?? []
    if (!money) return
    // a price in real money names the gift instead of an amount
    const [, giftId] = priceOf(money)
    RechargeManager.sendRechargeById(String(giftId), { id: money.pid, subid: money.id })
  }
  #payWithCharms(): void {
    const charms = this.#shown?.rows[1]
    if (charms) ActiveManager.instance.sendMsgReward(charms.pid, charms.id, () => this.draw())
  }
}

/** The text about the skill that comes with a sword. */
function skillText({ awardMagicPars = [] }: SubActiveRow, isBought: boolean): string {
  const item = ItemManager.getCfgById(awardMagicPars[0]?.[0] ?? '')
  const skill = DataManager.getData('FakeSkillCfg', item?.tipsskill ?? '')
  return skill
    ? `${HtmlUtils.setColor(`${skill.name}：`, GREEN)}${HtmlUtils.setColor(skill.desc, isBought ? GREEN : GRAY)}`
    : ''
}

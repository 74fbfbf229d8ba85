import { ATT } from '../../config/ATT'
import { COLOR_CONST } from '../../config/enums'
import { AudioManager } from '../../core/AudioManager'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import type { AttrChanges } from '../../core/events'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { press } from '../../engine/press'
import type { Touch } from '../../engine/touch'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { TASK_TYPE } from '../../tasks/records/taskConst'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { isPayingOpen, mayOpen, SPONSORS } from '../../ui/panels/windows'
import type { VipRow } from '../../world/tables'
import { GiftCell } from './GiftCell'
import { canPay, claimGift, giftsOn, isDue, mayBuy, nextGift, requestGifts } from './gifts'
import { LevelsPage } from './LevelsPage'
import { type Line, linesOf } from './lines'
import { Gift, MembershipType } from './rights'
import { TaskLine } from './TaskLine'
import { VipManager } from './VipManager'

/** The highest level that all players see in the list. Players who have reached it see the levels above it, too. */
const LISTED_LEVELS = 15
/** The VIP level that the highest sponsorship, the king's, includes. */
const KING_LEVEL = 8

const vipLevel = (): number => VipManager.levelOn(MembershipType.VIP)

function listedLevels(): VipRow[] {
  const lastListed = vipLevel() < LISTED_LEVELS ? LISTED_LEVELS : VipManager.getVipMaxLv()
  return rows('VipCfg').filter(({ type, lv = 0 }) => type === MembershipType.VIP && lv <= lastListed)
}

class LevelRow extends Row<VipRow> {
  readonly caption = this.label('label')
  readonly state = this.label('state')
  readonly dot = this.child('dot')

  show(row: VipRow): void {
    const { lv = 0, name = '' } = row
    this.caption.text = name
    this.state.text = lv === vipLevel() ? '当前' : ''
    this.mark('far', lv > vipLevel() + 1)
    this.dot.active = isDue(row)
  }
}

class DescRow extends Row<Line> {
  readonly text = this.rich('rich')
  readonly fresh = this.child('fresh')
  readonly now = this.label('now')

  show({ text, isNew, now }: Line, index: number): void {
    this.text.text = `${index + 1}. ${text}`
    this.fresh.active = isNew
    this.mark('fresh-boon', isNew)
    this.now.text = now || '—'
  }
}

/** The page of the VIP levels: their rights, the ways to reach them, and their gifts. */
export default class PrivilegeView extends LevelsPage {
  protected readonly track = MembershipType.VIP
  protected readonly guide = 'huobanlv3'
  readonly leftList = this.list('leftList', LevelRow)
  readonly txtLevel = this.label('txtLevel')
  readonly descList = this.list('descList', DescRow)
  /** The link to the sponsorships, which also give a VIP level. */
  readonly lblGotoHunHuan = this.button('lblGotoHunHuan', () => UIManager.instance?.showPanel(...SPONSORS))
  readonly showProgress = this.toggle('showProgress', () =>
    EventUtils.instance.emit(EventType.SHOW_VIP_PROGRESS, this.showProgress),
  )
  /** The ways to reach the level. After its gift is claimed, the present (`superGift`) takes their place. */
  readonly way = this.child('way')
  readonly taskList = this.list('way/taskList', TaskLine)
  readonly noTips = this.child('way/noTips')
  readonly txtRecharge = this.label('way/txtRecharge')
  readonly superGift = this.child('superGift')
  readonly presents = this.list('superGift/Layout', GiftCell)
  readonly price = this.label('superGift/price')
  readonly discount = this.label('superGift/discount')
  readonly tips = this.child('superGift/tips')
  readonly btnBuy = this.button('superGift/btnBuy', () => this.#buy())
  readonly giftList = this.list('giftList', GiftCell)
  readonly getPrizesBtn = this.button('getPrizesBtn', () => this.onGetReward())
  readonly imgGiftHasBuy = this.child('imgGiftHasBuy')

  override onLoad(): void {
    super.onLoad()
    this.leftList.selectedCallBack = (_row, index, before, row) =>
      row && this.#showLevel(row, index !== before)
    // only phones have the box next to the joystick
    this.showProgress.node.active = ConfigAPI.isMobile
    this.showProgress.isChecked = true
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ATTR_CHANGE, changes => this.#onAttributes(changes))
    events.addEvent(EventType.MOUSE_DOWN_GLOBAL, touch => this.onMouseClickOther(touch))
    events.addEvent(
      EventType.TASK_CHANGE,
      ({ config }) => config.type === TASK_TYPE.TASK_VIP && this.taskList.updateAll(),
    )
  }

  protected override drawLevels(): void {
    this.lblGotoHunHuan.node.active = isPayingOpen() && vipLevel() < KING_LEVEL && mayOpen(...SPONSORS)
    this.leftList.data = listedLevels()
    RedPointManager.getInstance().checkRedPointById(RedPointId.vipRights)
  }

  #showLevel(row: VipRow, isOther: boolean): void {
    const { lv = 0, name = '', recharge } = row
    const gift = giftsOn(MembershipType.VIP)[lv - 1] ?? Gift.NOT_REACHED
    this.txtLevel.text = `${name} 特权`
    this.descList.setData(linesOf(row, VipManager.getVipData(lv - 1, MembershipType.VIP)), {
      scrollTop: isOther,
    })
    this.giftList.data = row.showitems ?? []

    const isClaimed = gift === Gift.CLAIMED || gift === Gift.DONE
    // the reached levels and the next one
    const isWithinReach = lv <= vipLevel() + 1
    this.superGift.active = isClaimed && !!row.buyItems
    this.way.active = !this.superGift.active
    this.taskList.data = isWithinReach ? (row.taskIds ?? []) : []
    this.noTips.active = !isWithinReach
    this.txtRecharge.text =
      lv > vipLevel() && recharge && isPayingOpen()
        ? `或累计充值${recharge}元直接晋升（已充${paid()}元）`
        : ''
    if (this.superGift.active) this.#showPresent(row, gift)

    const button = this.getPrizesBtn
    button.node.active = !isClaimed && isWithinReach
    button.interactable = gift === Gift.WAITS
    this.child('getPrizesBtn/dot').active = gift === Gift.WAITS
    this.label('getPrizesBtn/Label').text = gift === Gift.WAITS ? '领取礼包' : '未达成'
    this.imgGiftHasBuy.active = isClaimed
  }

  #showPresent(row: VipRow, gift: Gift): void {
    const { buyItems = [], needGold = 0, needGold1 = 0 } = row
    const isBought = gift === Gift.DONE
    const isOffered = isBought || mayBuy(row)
    this.presents.data = buyItems
    this.price.text = `原价：${needGold1}灵符`
    this.discount.text = `现价：${needGold}灵符`
    this.discount.color = canPay(row) ? COLOR_CONST.GREEN : COLOR_CONST.RED
    for (const { node } of [this.price, this.discount, this.btnBuy]) node.active = isOffered
    this.tips.active = !isOffered
    this.btnBuy.interactable = !isBought
    this.label('superGift/btnBuy/Label').text = isBought ? '已购买' : '购买礼包'
    this.child('superGift/btnBuy/dot').active = isDue(row)
  }

  // ---- claiming ----

  get #level(): number {
    return this.leftList.selected?.lv ?? 0
  }

  /** Claims the gift of the shown level, or buys the present after it. */
  #claim(then: () => void): void {
    if (!this.#level) return
    const claimedLevel = this.#level
    const isPresent = giftsOn(MembershipType.VIP)[claimedLevel - 1] === Gift.CLAIMED
    claimGift(MembershipType.VIP, claimedLevel, result => {
      if (result !== 0) return
      then()
      requestGifts(MembershipType.VIP, () =>
        RedPointManager.getInstance().checkRedPointById(RedPointId.vipRights),
      )
      if (!this.isValid) return
      this.leftList.updateAll()
      // after the present the next level is shown, after a gift the next one that can be claimed;
      // levels are counted from 1 and the list from 0, so `claimedLevel` is also the index of the next level
      const next = isPresent ? claimedLevel : giftsOn(MembershipType.VIP).indexOf(Gift.WAITS)
      // unless the player has chosen another level meanwhile
      this.leftList.selectNearest(next >= 0 && this.#level === claimedLevel ? next : this.leftList.selectedId)
      // a second tap in haste was meant for the present just bought, not for the more expensive one after it
      press.ignorePresses(this.btnBuy.node)
    })
  }
  onGetReward(): void {
    AudioManager.playClick()
    // the gift may have been claimed while the connection was broken: then the request would buy the present
    if (giftsOn(MembershipType.VIP)[this.#level - 1] !== Gift.WAITS) this.draw()
    else this.#claim(() => EventUtils.instance.emit(EventType.VIP_GET_REWARD_SUC))
  }
  #buy(): void {
    if (giftsOn(MembershipType.VIP)[this.#level - 1] === Gift.WAITS) MsgManager.showError('e_vip11')
    else this.#claim(() => {})
  }

  /** Lets new players claim the first gift by a click anywhere, also outside the window. */
  onMouseClickOther(touch: Touch): void {
    if (!this.node.running || touch.isOn(this.getPrizesBtn.node)) return
    if (this.#level !== 1 || giftsOn(MembershipType.VIP)[0] !== Gift.WAITS) return
    // not twice: a second request would buy the present after the gift
    press.run(this.getPrizesBtn.node, () => this.onGetReward())
    // the guide that points at the button
    GuideManager.removeGuide('qingtongtqPointer3')
  }

  #onAttributes(changes: AttrChanges): void {
    // a closed window is only hidden, and still hears events
    if (!UIManager.instance?.isOpened(PANEL_ID.VipPanel)) return
    if (ATT.attr_gold in changes || ATT.attr_bind_gold in changes) this.leftList.updateAll()
    if (!(ATT.net_vip in changes)) return
    this.leftList.data = listedLevels()
    this.leftList.selectNearest(nextGift(MembershipType.VIP))
  }
}

/** The yuan that the player has recharged in all. */
const paid = (): number => Math.floor(GameAPI.numberOf(ATT.attr_totalRechargeGold) / 100)

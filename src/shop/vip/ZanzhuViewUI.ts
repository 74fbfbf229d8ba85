import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { AttrChanges } from '../../core/events'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { ITEM_ID } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { RechargeManager } from '../recharge/RechargeManager'
import { GiftCell } from './GiftCell'
import { type Line, linesOf } from './lines'
import { levelAttributes, MembershipType, sponsorships, tiers } from './rights'
import { VipManager } from './VipManager'

type Tier = (typeof tiers)[number]

/** The emblems of the sponsorships. */
const looks: Record<Tier, readonly [icon: string, color: string]> = {
  [MembershipType.GOLD]: ['laurel-crown', '#e9b949'],
  [MembershipType.DIAMOND]: ['cut-diamond', '#6fc7f2'],
  [MembershipType.KING]: ['queen-crown', '#f0603c'],
}
/** The texts that advertise the next sponsorship. */
const slogans: Record<Tier, string> = {
  [MembershipType.GOLD]: '升级更快，从这里开始',
  [MembershipType.DIAMOND]: '聚宝成山，挂机更丰',
  [MembershipType.KING]: '元宝更多，轮回更快',
}

const owns = (tier: Tier): boolean => VipManager.levelOn(tier) > 0
/** The player's coupon for a lower price, if he has one. */
const coupon = () => ItemManager.getItemInfoById(ITEM_ID.FirstRecharge_YHJ)

class LineRow extends Row<Line> {
  readonly text = this.rich('rich')
  show({ text }: Line): void {
    this.text.text = text
  }
}

class TierRow extends Row<Tier> {
  readonly caption = this.label('name')
  readonly emblem = this.sprite('emblem')
  readonly list1 = this.list('list1', LineRow)
  readonly list2 = this.list('list2', GiftCell)
  readonly activeBtn = this.button('activeBtn', () => {
    if (!owns(this.data)) RechargeManager.sendRechargeById(sponsorships[this.data])
  })
  readonly stamp = this.child('img_get')
  readonly bubble = this.label('bubble')

  show(tier: Tier): void {
    const row = VipManager.getVipData(1, tier)
    const [icon, color] = looks[tier]
    this.mark(`t${tier}`)
    this.caption.text = row?.name ?? ''
    this.emblem.show({ icon, color })
    // before the purchase only rights are listed that the player doesn't have yet
    this.list1.data = row ? linesOf(row).filter(({ isHeld }) => owns(tier) || !isHeld) : []
    this.list2.data = row?.showitems ?? []
    const price = DataManager.getData('RechargeCfg', sponsorships[tier])?.rmb
    this.activeBtn.text = `${price}元激活`
    this.activeBtn.node.active = !owns(tier)
    this.stamp.active = owns(tier)
  }
  /** Marks the sponsorship if another window has led the player to it, and advertises it if it is the next one. */
  highlight(isRecommended: boolean, isNext: boolean): void {
    this.mark('called', isRecommended)
    this.bubble.node.active = isNext
    // only the first sponsorship advertises the coupon, although it lowers the price of all three
    this.bubble.text = this.data === MembershipType.GOLD && coupon() ? '代金券可抵10元' : slogans[this.data]
  }
}

/** The sponsorships that were advertised in the window from which the player comes. */
function recommendedTiers(): Tier[] {
  const { bagFullZanZhuGuide, jubaopenEffect, zhuanShengBugEffect } = GameAPI.me
  const recommended: Tier[] = []
  // by the hint about a full bag, and by the treasure bowl
  if (bagFullZanZhuGuide || jubaopenEffect) recommended.push(MembershipType.DIAMOND)
  // by the page of rebirths
  if (zhuanShengBugEffect) recommended.push(MembershipType.KING)
  return recommended
}

/** The page of the three sponsorships (赞助). */
export default class ZanzhuView extends UIBase {
  readonly boxes = this.list('boxes', TierRow)
  readonly offer = this.child('offer')
  readonly txtTime = this.part('offer/txtTime', TimerComp)

  override onLoad(): void {
    super.onLoad()
    this.txtTime.init({ onEnd: () => this.refreshYouHui() })
    this.boxes.data = tiers
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ATTR_CHANGE, changes => this.#onAttributes(changes))
    events.addEvent(EventType.ITEM_CHANGE, () => {
      this.refreshYouHui()
      this.refreshBubble()
    })
    this.refreshYouHui()
  }
  override onEnable(): void {
    this.refreshBubble()
  }
  override onDisable(): void {
    const { me } = GameAPI
    me.bagFullZanZhuGuide = me.jubaopenEffect = me.zhuanShengBugEffect = false
  }

  /** Shows the time until the player's coupon expires. */
  refreshYouHui(): void {
    const left = Number(coupon()?.lastTime || 0) - ServerTimeUtils.getSvrTime()
    this.offer.active = left > 0
    if (left > 0) this.txtTime.countDown(left)
  }

  /** Highlights the sponsorships for which another window has led the player here, or else the next one. */
  refreshBubble(): void {
    const recommended = recommendedTiers().filter(tier => !owns(tier))
    const next = recommended.length ? undefined : tiers.find(tier => !owns(tier))
    for (const [i, tier] of tiers.entries())
      this.boxes
        .rowAt(i)
        ?.getComponent(TierRow)
        ?.highlight(recommended.includes(tier), tier === next)
  }

  #onAttributes(changes: AttrChanges): void {
    if (!Object.values(levelAttributes).some(att => att in changes)) return
    this.boxes.updateAll()
    this.refreshBubble()
    // the hint about the full bag advertises automatic recycling, which the player now has
    if (ATT.attr_zuanshi_vip in changes) UIManager.instance?.closePanel(PANEL_ID.BagFullPanelUI)
  }
}

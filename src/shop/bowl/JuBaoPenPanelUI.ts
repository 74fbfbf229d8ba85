import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { mayOpen, SPONSORS } from '../../ui/panels/windows'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import type { BowlRow } from '../tables'
import { plainBowl, upgradedBowl } from './bowls'
import { JuBaoPenManager } from './JuBaoPenManager'

/** The effects over the bowl. */
enum BowlEffect {
  EMPTIED = 124,
  FILLS = 125,
  FULL = 126,
}

const value = (att: ATT): number => GameAPI.numberOf(att)
/** Whether the player has the diamond sponsorship, which upgrades the bowl. */
const isUpgraded = (): boolean => value(ATT.attr_zuanshi_vip) === 1
const green = (text: string | number): string => HtmlUtils.setColor(text, COLOR_CONST.GREEN)
const red = (text: string | number): string => HtmlUtils.setColor(text, COLOR_CONST.RED)

/** The window of the treasure bowl: what can be claimed, and when. */
export default class JuBaoPenPanel extends UIPanel {
  readonly imgBowl = this.sprite('imgBowl')
  readonly effect = this.part('effect', EffectUIComp)
  readonly btnUp = this.button('btnUp', () => UIManager.instance?.showPanel(PANEL_ID.JuBaoPenUpLvPanel))
  readonly boxCount = this.child('boxCount')
  readonly txtCount = this.rich('boxCount/txtCount')
  readonly boxTime = this.child('boxTime')
  readonly timer = this.part('boxTime/txtTime', TimerComp)
  readonly txtHint = this.rich('txtHint')
  readonly txtRecharge = this.rich('txtRecharge')
  readonly btnGet = this.button('btnGet', () => this.#claim())

  override onLoad(): void {
    super.onLoad()
    this.timer.init({ display: TimeDisplay.Display_3, onEnd: () => this.draw() })
    const events = EventProxy.create(this.node)
    for (const event of [EventType.LEVEL_CHANGE, EventType.ATTR_CHANGE, EventType.REFRESH_JUBAOPEN_INFO])
      events.addEvent(event, () => this.draw())
  }

  override draw(): void {
    const bowl = JuBaoPenManager.instance
    const left = bowl.getLeftCount()
    const wait = bowl.getLeftTime()
    const [, nextClaim] = bowl.checkGetAll()
    this.timer.stop()
    this.txtCount.text = `${(left > 0 ? green : red)(left)}/${bowl.freeCount}`
    this.btnUp.node.active = !isUpgraded() && mayOpen(...SPONSORS)
    this.imgBowl.show(isUpgraded() ? upgradedBowl : plainBowl)
    this.txtHint.node.active = this.txtRecharge.node.active = false
    this.boxCount.active = left > 0
    this.boxTime.active = left > 0 && wait > 0

    if (left <= 0) this.#drawPaidClaim(nextClaim)
    else if (wait > 0) {
      this.#setButton('领取')
      this.timer.countDown(wait)
    } else this.#drawFree(bowl.getCanGetLevel())
    this.#playEffect(left > 0 && wait <= 0 ? BowlEffect.FULL : BowlEffect.FILLS)
  }

  #drawFree(level: number): void {
    const mayClaim = GameAPI.me.level >= level
    this.#setButton('领取', { mayClaim })
    this.txtHint.node.active = !mayClaim
    this.txtHint.text = `${green(`${level}级`)}可领取`
  }

  /** Shows a claim after the free ones, which needs a recharge on the same day. There may be none left. */
  #drawPaidClaim(claim: BowlRow | undefined): void {
    if (!claim || ServerTimeUtils.getOpenServerDay() < claim.openDay) {
      this.#setButton('明日再来')
      return
    }
    const { realRechargeMoney: needed, currencyCount, upgradeCount } = claim
    const paid = value(ATT.attr_todayrecharge_real_rmb)
    const isPaid = paid >= needed
    const reward = isUpgraded() ? upgradeCount : currencyCount
    // both amounts are in cents
    const progress = `${(isPaid ? needed : paid) / 100}/${needed / 100}`
    const line = `当日真实充值：${progress} 可领取${reward}灵符`
    this.#setButton('再领一次', { mayClaim: isPaid })
    this.txtRecharge.node.active = true
    this.txtRecharge.text =
      (isPaid ? green : red)(line) + (isUpgraded() ? '' : `<br/><br/>升级聚宝盆后可领取${upgradeCount}灵符`)
  }

  #setButton(caption: string, { mayClaim = false } = {}): void {
    this.btnGet.text = caption
    this.btnGet.interactable = mayClaim
    this.btnGet.mark('news', mayClaim)
  }

  /** Plays an effect. The one after a claim isn't interrupted. */
  #playEffect(next: BowlEffect): void {
    const { effectId, isPlaying } = this.effect
    if (isPlaying && (effectId === next || effectId === BowlEffect.EMPTIED)) return
    if (next === BowlEffect.EMPTIED) this.effect.play(next, { times: 1, onEnd: () => this.draw() })
    else this.effect.play(next)
  }

  #claim(): void {
    const bowl = JuBaoPenManager.instance
    NetAPI.sendMsgCallBack(ProtoId.C_329, { id: bowl.getCurId() }, (reply, result) => {
      if (!this.isValid) return
      if (result === 0) {
        // the effect begins again, even if that of the last claim still plays
        this.effect.stopPlay()
        this.#playEffect(BowlEffect.EMPTIED)
      }
      if (result === 0 && reply) bowl.setJubaoData(reply)
      else this.draw()
    })
  }
}

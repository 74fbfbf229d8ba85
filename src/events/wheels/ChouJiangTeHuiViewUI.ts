import { ProtoId } from '../../../protocol/ids'
import { ActivityPage, type PageParams } from '../../activities/pages/ActivityPage'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, COST_MONEY_TYPE } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { TimeManager } from '../../core/TimeManager'
import { onTouch } from '../../engine/touch'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { updateDrawDot } from './drawDot'
import { multiples, secondsBeforeStep, slotFor } from './ring'

const { GREEN, RED, YELLOW } = COLOR_CONST
/** The value of `timerId` without a timer. */
const NO_TIMER = -1

/**
 * The lottery that multiplies charms (特惠抽奖). A light moves around a ring of factors and stops at the drawn one. Only
 * then the player gets the prize.
 */
export default class ChouJiangTeHuiView extends ActivityPage {
  readonly itemNodes = multiples.map((_, i) => this.child(`itemNodes/item${i + 1}`))
  readonly btn_cj = this.button('btn_cj', () => this.#drawFactor())
  readonly txt_count = this.label('txt_count')
  readonly txt_oneCost = this.label('txt_oneCost')
  readonly txt_rechargeNum = this.rich('txt_rechargeNum')
  /** The index of the lit factor. */
  curIndex = 0
  timerId = NO_TIMER
  /** Whether a draw is running. */
  choujiang = false
  /** How many draws the player has made, and how many he has left. */
  curCount = 0
  leftCount = 0
  /** The yuan that he has to recharge for one more draw. */
  rechargeNum = 0
  /** The price of the next draw in charms, which is also its stake. */
  costNum = 0
  /** The drawn factor. */
  rewardNum = 0

  /** The index of the factor at which the light will stop. */
  #target = 0

  override onLoad(): void {
    super.onLoad()
    // a tap on the ring skips the animation
    this.own(onTouch(this.child('itemNodes'), 'click', () => this.#skip()))
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }
  override refresh(params?: PageParams | null): void {
    this.#light(0)
    this.choujiang = false
    super.refresh(params)
  }
  override requestRes(): void {
    const { id } = this.data ?? {}
    if (!id || !this.node.running || this.choujiang) return
    this.request(ProtoId.C_232, { id }, state => {
      if (!this.choujiang) this.#show(state.made, state.left, state.yuan)
    })
  }
  // the page has a ring instead of rows with rewards
  protected drawRows(): void {}

  #show(made: number, left: number, yuan: number): void {
    this.curCount = made
    this.leftCount = left
    this.rechargeNum = yuan
    updateDrawDot(this.data?.id, left > 0)
    const row = DataManager.getData('HefuZhuanpanCfg', made + 1)
    this.costNum = row?.cost ?? 0
    // the table has a row for each draw that a player can make
    const canEarnMore = made + left < rows('HefuZhuanpanCfg').length
    this.txt_oneCost.text = this.costNum
    this.txt_oneCost.color = this.#isPoor ? RED : GREEN
    this.txt_count.text = left
    this.txt_count.color = left > 0 ? GREEN : RED
    this.txt_rechargeNum.text = HtmlUtils.setColor(
      canEarnMore ? `再充<color=#64EA1A>${yuan}元</color>可获得一次抽奖机会` : '可获取抽奖次数已达上限',
      YELLOW,
    )
  }
  get #isPoor(): boolean {
    return this.costNum > GameUtils.getOwnerMoney(COST_MONEY_TYPE.GOLD_ALL)
  }

  #drawFactor(): void {
    const { id } = this.data ?? {}
    if (this.choujiang) MsgManager.showErrorText('正在抽奖中')
    else if (this.leftCount <= 0) MsgManager.showErrorText('剩余次数不足')
    else if (this.#isPoor) MsgManager.showErrorText('灵符不足')
    else if (id)
      this.request(ProtoId.C_230, { id }, reply => {
        this.rewardNum = Number(reply.times)
        this.choujiang = true
        const target = slotFor(this.rewardNum, Math.random())
        // without an animation the prize is claimed at once
        if (target === undefined || !this.node.running) this.#confirm()
        else {
          this.#target = target
          this.#moveLight()
        }
      })
  }

  #light(slot: number): void {
    for (const [i, node] of this.itemNodes.entries()) node.active = i === slot
    this.curIndex = slot
  }
  /** Moves the light to the next factor, until it has passed the start once and reached the target. */
  #moveLight(step = 1, hasPassedStart = false): void {
    this.timerId = TimeManager.doOnce(
      () => {
        this.timerId = NO_TIMER
        if (hasPassedStart && this.curIndex === this.#target) {
          AudioManager.playSound(SoundName.coin)
          this.#confirm()
          return
        }
        const next = (this.curIndex + 1) % multiples.length
        this.#light(next)
        AudioManager.playSound(SoundName.click)
        this.#moveLight(step + 1, hasPassedStart || next === 0)
      },
      secondsBeforeStep(step, this.#target),
    )
  }
  #skip(): void {
    if (this.timerId === NO_TIMER) return
    TimeManager.clearTimer(this.timerId)
    this.timerId = NO_TIMER
    this.#light(this.#target)
    AudioManager.playSound(SoundName.coin)
    this.#confirm()
  }

  /** Reports that the light has stopped or the page was closed, so that the server gives the prize. */
  #confirm(): void {
    const { id } = this.data ?? {}
    this.choujiang = false
    if (!id) return
    if (!this.node.running) {
      NetAPI.sendMsg(ProtoId.C_231, { id })
      return
    }
    // the factor and the stake, as the window of the prize names them
    const [num1, num2] = [this.rewardNum, this.costNum]
    NetAPI.sendMsgCallBack(ProtoId.C_231, { id }, (_reply, result) => {
      if (!this.isValid) return
      if (result !== 0) {
        this.requestRes()
        return
      }
      UIManager.instance?.showPanel(PANEL_ID.ChouJiangRewardView, { num1, num2 })
      this.#show(this.curCount + 1, this.leftCount - 1, this.rechargeNum)
    })
  }
  override onDisable(): void {
    if (this.timerId === NO_TIMER) return
    TimeManager.clearTimer(this.timerId)
    this.timerId = NO_TIMER
    this.#confirm()
  }
}

import { ATT } from '../../../config/ATT'
import { RECHARGE_PAGE } from '../../../config/constants'
import { COST_MONEY_TYPE } from '../../../config/enums'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import type { AttrChanges } from '../../../core/events'
import { GameAPI } from '../../../core/GameAPI'
import { GameUtils } from '../../../core/GameUtils'
import { MyUtils } from '../../../core/MyUtils'
import { includesMoney } from '../../../core/purse'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../../ui/panels/UIBase'
import UIManager from '../../../ui/panels/UIManager'
import { isPayingOpen } from '../../../ui/panels/windows'
import { MapManager } from '../../../world/map/MapManager'
import { refuseOnCrossServerMap } from '../../systems/systemButtons'
import { addValueTip } from '../buttonTips'
import { CountUp } from './CountUp'
import { flyIcons } from './flyingIcons'

/** The attack of each class: of warriors, mages and taoists. */
const attacks = [ATT.maxPAttack, ATT.maxMAttack, ATT.maxDAttack]
/** The attributes with the player's coins. His charms have others. */
const coins = [ATT.attr_money, ATT.attr_bind_money]
/** The number of icons that fly when coins are gained. */
const ICONS = 10

/** The player's attack or, after a tap, his coins. */
export default class Wealth extends ComponentBase {
  static override readonly className: string = 'Wealth'

  readonly nodeAttack = this.child('nodeAttack')
  readonly nodeMoney = this.child('nodeMoney')
  /** The player's cutting damage (切割), which is hidden while he has none. */
  readonly cut = this.child('nodeAttack/cut')
  readonly txt_attack = new CountUp(this.label('nodeAttack/txt_attack'))
  readonly txt_qiege = new CountUp(this.label('nodeAttack/cut/txt_qiege'))
  readonly txt_money = new CountUp(this.label('nodeMoney/txt_money'), MyUtils.formatNum)
  readonly txt_lingfu = new CountUp(this.label('nodeMoney/txt_lingfu'), MyUtils.formatNum)
  /** Switches between attack and coins. */
  readonly btn_qiehuan = this.button('btn_qiehuan', () => this.#switch())
  readonly icon = this.sprite('btn_qiehuan/icon')
  readonly btn_status = this.button('btn_status', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.StatusListTips),
  )
  readonly btn_recharge = this.button('nodeMoney/btn_recharge', () => {
    if (!refuseOnCrossServerMap()) UIManager.instance?.showOrHidePanel(PANEL_ID.ShopPanel, RECHARGE_PAGE)
  })

  override onLoad(): void {
    super.onLoad()
    for (const part of ['img_yuanbao', 'txt_money'])
      addValueTip(this.child(`nodeMoney/${part}`), 'money', { maxWidth: 300 })
    for (const part of ['img_lingfu', 'txt_lingfu'])
      addValueTip(this.child(`nodeMoney/${part}`), 'gold', { maxWidth: 300 })
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ATTR_CHANGE, this.refreshAttr, this)
    events.addEvent(EventType.FLY_MONEY, this.onPlayMoneyAction, this)
    events.addEvent(EventType.MAP_ENTER, () => this.#showRecharge())
    events.addEvent(EventType.SYSTEM_OPEN, () => this.#showRecharge())
    this.icon.frame = 'main_switch_select'
    this.#showRecharge()
    this.#showAttack()
    this.refreshMoney()
  }

  /** Hides the button for payments in arenas, where only the fight matters. */
  #showRecharge(): void {
    this.btn_recharge.node.active = isPayingOpen() && !MapManager.getInstance().isKuaFuMap()
  }

  #switch(): void {
    this.nodeMoney.active = !this.nodeMoney.active
    this.nodeAttack.active = !this.nodeMoney.active
    this.icon.frame = this.nodeMoney.active ? 'main_switch_normal' : 'main_switch_select'
  }

  refreshAttr(changes: AttrChanges): void {
    if ([...attacks, ATT.attr_qieGeDamage].some(att => att in changes)) this.#showAttack()
    if (includesMoney(changes)) this.refreshMoney()
  }

  #showAttack(): void {
    const cut = GameAPI.numberOf(ATT.attr_qieGeDamage)
    this.cut.active = cut > 0
    this.txt_attack.show(GameUtils.getJobAttack())
    this.txt_qiege.show(cut)
  }

  refreshMoney(): void {
    this.txt_money.show(GameUtils.getOwnerMoney(COST_MONEY_TYPE.MONEY_ALL))
    this.txt_lingfu.show(GameUtils.getOwnerMoney(COST_MONEY_TYPE.GOLD_ALL))
  }

  /** Lets icons fly to the coins that were gained, or to the button behind which they are. */
  onPlayMoneyAction(att: ATT): void {
    const [frame, purse] = coins.includes(att)
      ? ['main_yuanbao', 'img_yuanbao']
      : ['main_fuwen', 'img_lingfu']
    const target = this.nodeMoney.active ? this.child(`nodeMoney/${purse}`) : this.btn_qiehuan.node
    flyIcons(frame, ICONS, target, this.uid)
  }
}

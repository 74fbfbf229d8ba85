import BuffComp from '../../combat/buffs/BuffComp'
import type { BuffRecord } from '../../combat/buffs/BuffManager'
import { ATT } from '../../config/ATT'
import { COST_MONEY_TYPE } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { AttrChanges } from '../../core/events'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { MyUtils } from '../../core/MyUtils'
import { includesMoney } from '../../core/purse'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import { TipsComp } from '../../ui/tips/TipsComp'
import { shownBuffs } from '../logs/shownBuffs'
import { SysOpenManager } from '../systems/SysOpenManager'
import { addNameTip } from './buttonTips'
import { mayUseConsole } from './Clock'

/** The attack of each class: of warriors, mages and taoists. */
const attacks = [ATT.maxPAttack, ATT.maxMAttack, ATT.maxDAttack]
/** The number of characters for which the line with attack and coins has space. */
const MOST_CHARACTERS = 10
/** The system in which equipment is exchanged for red packets. */
const RED_PACKETS = 'so_hongbaohuishou1'

class BuffRow extends Row<BuffRecord> {
  readonly buff = this.child('buff').getComponent(BuffComp)
  show(buff: BuffRecord): void {
    this.buff?.init(buff)
  }
}

/** The player's corner on the desktop: head, attack, coins, states, tasks and team. */
export default class MainLeftTop2 extends UIBase {
  static override readonly className: string = 'MainLeftTop'

  readonly zhandouli_label = this.label('zhandouli_label')
  readonly gold_label = this.label('topbox/gold_label')
  readonly money_label = this.label('topbox/money_label')
  /** Opens the console, in which game masters give themselves coins; others don't see the button. */
  readonly recharge_btn = this.button('topbox/recharge_btn', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.GmPanel),
  )
  readonly hbRecycleBtn = this.button('redcycle_btn', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.HBRecyclePanel),
  )
  readonly listBuff = this.list('listBuff', BuffRow)

  override onLoad(): void {
    super.onLoad()
    this.part('zhandouli_label', TipsComp).setData('攻击')
    // "money" and "gold" stand for texts about the player's coins and charms
    this.part('topbox/yuanbao_icon', TipsComp).setData({ content: 'money' })
    this.part('topbox/zuanshi_icon', TipsComp).setData({ content: 'gold' })
    addNameTip(this.child('PkMode/btnPk'), { key: 'H' })
    addNameTip(this.recharge_btn.node)
    addNameTip(this.hbRecycleBtn.node)
    this.recharge_btn.node.active = mayUseConsole()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ATTR_CHANGE, this.onAttrChange, this)
    events.addEvent(EventType.UPDATE_BUFF, id => id === GameAPI.selfId && this.#showBuffs())
    for (const change of [EventType.SYSTEM_OPEN, EventType.SYSTEM_CLOSE])
      events.addEvent(change, ({ id }) => id === RED_PACKETS && this.#showRecycling())
    this.#showAttack()
    this.#showWealth()
    this.#showRecycling()
    this.#showBuffs()
  }

  onAttrChange(changes: AttrChanges): void {
    if (attacks.some(att => att in changes)) this.#showAttack()
    if (includesMoney(changes)) this.#showWealth()
  }
  #showAttack(): void {
    this.zhandouli_label.text = GameUtils.getJobAttack()
    this.#shortenNumbers()
  }
  #showWealth(): void {
    this.money_label.text = MyUtils.formatNum(GameUtils.getOwnerMoney(COST_MONEY_TYPE.MONEY_ALL))
    this.gold_label.text = MyUtils.formatNum(GameUtils.getOwnerMoney(COST_MONEY_TYPE.GOLD_ALL))
    this.#shortenNumbers()
  }
  /** Shortens large numbers, because buttons of activities are next to them. */
  #shortenNumbers(): void {
    const numbers = [this.zhandouli_label, this.money_label, this.gold_label]
    this.mark('rich', numbers.map(({ text }) => text).join('').length > MOST_CHARACTERS)
  }
  #showRecycling(): void {
    this.hbRecycleBtn.node.active =
      hasWindow(PANEL_ID.HBRecyclePanel) && SysOpenManager.instance.isOpenById(RED_PACKETS)
  }
  #showBuffs(): void {
    this.listBuff.data = shownBuffs()
  }
}

import { ProtoId } from '../../../protocol/ids'
import { BuffManager } from '../../combat/buffs/BuffManager'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { CmdUtils } from '../../core/CmdUtils'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Row } from '../../engine/page/View'
import { UIPanel } from '../../ui/panels/UIPanel'
import { PopManager } from '../../ui/questions/PopManager'
import { frenzyPrice } from './price'

/** Rows of `LangCfg`: the rules, and the bonuses as "name$value,name$value". */
const [RULES, GAINS] = ['12', '13']

class GainRow extends Row<string> {
  readonly attname = this.label('attname')
  readonly attrvalue = this.label('attrvalue')
  show(line: string): void {
    const [name = '', value = ''] = line.split('$')
    this.attname.text = name
    this.attrvalue.text = value
  }
}

/** The window that sells frenzy (狂暴之力): bonuses that the player keeps until another player defeats him. */
export default class KuangBaoZhiLiPanel extends UIPanel {
  readonly list_attrcur = this.list('list_attrcur', GainRow)
  readonly txt_needmoney = this.label('txt_needmoney')
  readonly btn_jihuo = this.button('btn_jihuo', () => this.#buy())
  readonly btn_wenhao = this.button('btn_wenhao', () => PopManager.openRule(DataAPI.getLang(RULES)))

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.UPDATE_BUFF, () => this.#drawOffer())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_gold in changes || ATT.attr_bind_gold in changes) this.#drawOffer()
    })
  }

  override draw(): void {
    if (!UserConfigManager.getConfigVal(UserConst.kuangbaozhili_task, 0)) {
      UserConfigManager.setConfig(UserConst.kuangbaozhili_task, 1)
      UserConfigManager.save()
    }
    this.list_attrcur.data = DataAPI.getLang(GAINS).split(',')
    this.#drawOffer()
  }

  get #price(): { kind: number; price: number } {
    return frenzyPrice(DataManager.getGlobalPars('jiHuoKbzlCost'))
  }
  get #canPay(): boolean {
    return GameUtils.getOwnerMoney(this.#price.kind) >= this.#price.price
  }
  #drawOffer(): void {
    this.txt_needmoney.text = this.#price.price
    this.txt_needmoney.color = this.#canPay ? COLOR_CONST.GREEN : COLOR_CONST.RED
    const hasFrenzy = BuffManager.hasKuangbaoBuff()
    this.btn_jihuo.text = hasFrenzy ? '已激活' : '激活'
    this.btn_jihuo.interactable = !hasFrenzy
  }
  #buy(): void {
    if (this.#canPay) NetAPI.sendMsg(ProtoId.C_325)
    else CmdUtils.openRecharge()
  }
}

import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { COLOR_CONST, COST_MONEY_TYPE } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { Row } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIBase } from '../../ui/panels/UIBase'
import SoulSkill from './SoulSkill'
import { TuJianManager } from './TuJianManager'

const WAN = 10_000
/** How many creatures of the first grade the page shows. */
const SHOWN = 7

class HeadRow extends Row<string> {
  readonly head = this.sprite('head')
  show(picture: string): void {
    void this.head.load(RemoveLoadUtils.getImgUrl(picture, '.png', IMG_URL_TYPE.TUJIAN_IMG))
  }
}

/** The page that unlocks the codex (图鉴) for coins, shown until then. It also teaches the skill that captures souls. */
export default class TuJianJiHuoView extends UIBase {
  readonly heads = this.list('heads', HeadRow)
  readonly skill = this.part('skill', SoulSkill)
  readonly txt_gold = this.label('txt_gold')
  readonly btn_open = this.button('btn_open', () => this.#open())

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_money in changes || ATT.attr_bind_money in changes) this.#drawPrice()
    })
  }
  override draw(): void {
    const [first = []] = TuJianManager.fifltShowData()
    this.heads.data = first.slice(0, SHOWN).map(({ micon }) => micon)
    this.skill.show()
    this.#drawPrice()
  }

  get #price(): number {
    return Number(TuJianManager.getTuJianConst('activateMoney'))
  }
  get #canPay(): boolean {
    return GameUtils.getOwnerMoney(COST_MONEY_TYPE.MONEY_ALL) >= this.#price
  }
  #drawPrice(): void {
    this.txt_gold.text = `${this.#price / WAN}万`
    this.txt_gold.color = this.#canPay ? COLOR_CONST.GREEN : COLOR_CONST.RED
  }
  #open(): void {
    if (this.#canPay) NetAPI.sendMsg(ProtoId.C_878)
    else MsgManager.showErrorText('元宝不足')
  }
}

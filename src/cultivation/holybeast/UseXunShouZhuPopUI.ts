import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { includesMoney } from '../../core/purse'
import NumberStepComp from '../../ui/costs/NumberStepComp'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { beadsOf } from './track'

interface Beads {
  id: string
  count: number
}

/** The window that turns beads into taming points for the holy beasts, three times as many for charms. */
export default class UseXunShouZhuPop extends UIPanel {
  readonly txtOwnNums = this.label('txtOwnNums')
  readonly txtGetNums = this.label('txtGetNums')
  readonly txtCostNums = this.label('txtCostNums')
  readonly stepComp = this.part('stepComp', NumberStepComp)
  readonly btnGet = this.button('btnGet', () => this.#claim({ isPaid: false }))
  readonly btngetTriple = this.button('btngetTriple', () => this.#claim({ isPaid: true }))
  #beads: Beads = { id: '', count: 0 }

  override onLoad(): void {
    super.onLoad()
    // the player may buy charms in between
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (includesMoney(changes)) this.#show(this.stepComp.value)
    })
  }
  override refresh(beads?: Beads | null): void {
    if (beads) this.#beads = beads
    this.txtOwnNums.text = this.#beads.count
    this.stepComp.regiserCallBack(count => this.#show(count))
    this.stepComp.init(this.#beads.count)
  }

  #show(count: number): void {
    const bead = beadsOf(DataManager.getGlobalPars('shengshouExpConsume')).get(this.#beads.id)
    const price = count * (bead?.price ?? 0)
    this.txtGetNums.text = count * (bead?.points ?? 0)
    this.txtCostNums.text = `共需${price}灵符`
    this.txtCostNums.color = price > GameAPI.me.allGold ? COLOR_CONST.RED : COLOR_CONST.GREEN
  }

  #claim({ isPaid }: { isPaid: boolean }): void {
    const body = { isPaid: Number(isPaid), count: this.stepComp.value, id: this.#beads.id }
    this.requestAndClose(ProtoId.C_902, body, () => MsgManager.showDone('领取成功'))
  }
}

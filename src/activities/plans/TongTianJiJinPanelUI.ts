import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_STATUS } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import type { PlanTierRow } from '../checks/tables'
import { priceText, purchase } from '../offers/purchase'
import { ActiveManager } from '../state/ActiveManager'
import { askFund, findStage, stageRow, tierStatus, tiersOf } from './fund'
import PlanTier from './PlanTier'
import { investments } from './planKinds'

const { Active_CanGet, Active_HasGet } = ACTIVE_STATUS

/** The window of the sky tower's fund (通天基金). It shows one stage at a time. */
export default class TongTianJiJinPanel extends UIPanel {
  readonly txtStage = this.label('txtStage')
  readonly txtFloors = this.label('txtFloors')
  readonly tiers = this.list('tiers', PlanTier)
  readonly btnBuy = this.button('btnBuy', () => this.#buy())
  /** The id of the shown stage. */
  stage = ''

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(ProtoId.S_282, result => result === 0 && this.#showCurrentStage())
    events.addEvent(EventType.RECHARGE_SUCCESS, askFund)
  }
  override draw(): void {
    // only the text for no floors has a unit
    this.txtFloors.text = `当前已通过层数:${GameAPI.me.tongtiantaInfo?.layers || '0层'}`
    askFund()
  }

  /** The ids of the stages that the player has bought. */
  get #bought(): readonly string[] {
    return ActiveManager.instance.tongTianTaIsBuy
  }
  #showCurrentStage(): void {
    findStage(this.#bought, stage => this.isValid && this.#show(stage))
  }
  #show(stage: string): void {
    const row = stageRow(stage)
    if (!row) return
    this.txtStage.text = `第${row.index}轮`
    this.btnBuy.node.active = !this.#bought.includes(stage)
    this.btnBuy.text = priceText([row.consumeType, row.consume])
    this.tiers.data = tiersOf(stage).map(tier => ({
      text: tier.desc,
      rewards: tier.awardMagicPars,
      status: tierStatus(tier),
      // a stage that isn't bought yet looks the same: none of its tiers can be claimed
      isBought: true,
      claim: () => this.#claim(tier),
    }))
    if (stage !== this.stage) this.tiers.scrollTo(0)
    this.stage = stage
  }

  #claim(tier: PlanTierRow): void {
    const { mainId, towId } = tier
    if (!this.#bought.includes(mainId)) MsgManager.showError('e_touzi5')
    else if (tierStatus(tier) === Active_CanGet)
      investments.claim(mainId, towId, (_, _answer, result) => {
        if (result === 0)
          ActiveManager.instance.updateSubActiveStatus(mainId, towId, Active_HasGet, { notifies: true })
        this.#showCurrentStage()
      })
  }
  #buy(): void {
    const { stage } = this
    const row = stageRow(stage)
    if (row)
      purchase({
        price: [row.consumeType, row.consume],
        from: { id: stage, subid: '' },
        check: investments.check,
        order: () => investments.buy(stage, askFund),
      })
  }
}

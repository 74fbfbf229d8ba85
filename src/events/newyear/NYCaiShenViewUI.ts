import { ActivityPage } from '../../activities/pages/ActivityPage'
import Milestones from '../../activities/pages/Milestones'
import { targetOf } from '../../activities/pages/RewardPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { SubActiveRow } from '../../activities/tables'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { Row } from '../../engine/page/View'
import { REBATE_REWARD, rebateFor } from './rules'

const constant = (name: string): string => String(DataManager.getData('HuoDongConstCfg', name)?.value ?? '')

/** A bracket of the rebate: "amount:percentage". */
class BracketRow extends Row<string> {
  readonly txt_get = this.label('txt_get')
  readonly txt_par = this.label('txt_par')

  show(line: string): void {
    const [amount = '', share = ''] = line.split(':')
    this.txt_get.text = amount
    this.txt_par.text = share
  }
}

/** The god of wealth (财神到): rewards for recharges, and a rebate that can be claimed in the last days. */
export default class NYCaiShenDaoView extends ActivityPage {
  readonly timesRewards = this.part('timesRewards', Milestones)
  readonly contents = this.list('list', BracketRow)
  readonly txtCharge = this.label('txtCharge')
  readonly txtGet = this.label('txtGet')
  readonly btnGet = this.button('btnGet', () => this.#claimRebate())
  readonly imgGet = this.child('imgGet')

  override onLoad(): void {
    super.onLoad()
    this.contents.data = constant('newYearRechargeContent').split(';')
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }

  protected drawRows(rows: readonly SubActiveRow[]): void {
    const cents = Number(this.count)
    this.timesRewards.show(
      rows.map(row => ({
        target: targetOf(row),
        text: `累充${targetOf(row) / 100}`,
        reward: row.awardMagicPars?.[0],
        status: this.statusOf(row),
        claim: () => this.claim(row),
      })),
      cents,
    )
    this.txtCharge.text = `${cents / 100}元`
    this.txtGet.text = rebateFor(constant('newYearRechargeReturn'), cents)
    const status = ActiveManager.instance.getSubActiveStatus(this.data?.id ?? '', REBATE_REWARD)
    this.btnGet.node.active = status === ACTIVE_STATUS.Active_CanGet
    this.imgGet.active = status === ACTIVE_STATUS.Active_HasGet
  }
  #claimRebate(): void {
    if (this.data) this.claim({ pid: this.data.id, id: REBATE_REWARD })
  }
}

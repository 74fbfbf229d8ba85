import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { format } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { Row } from '../../engine/page/View'
import { rechargeManager } from '../../needs/rechargeManager'
import { ActivityPage, type ActivityState } from '../pages/ActivityPage'
import { RewardCell } from '../pages/RewardRow'
import type { SubActiveRow } from '../tables'
import '../pages/RewardRow.css'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
/** The rows of the gift bag, and of the reward for hunting. */
const BAG_ROW = 'yy_qifl_1'
const HUNT_ROW = 'yy_qifl_2'
const buttonTexts: Record<number, string> = {
  [Active_CanGet]: '领取奖励',
  [Active_HasGet]: '已领取',
  [Active_NotGet]: '条件不足',
}

interface Welfare {
  row: SubActiveRow
  /** The description of its condition. */
  text: string
  /** An `ACTIVE_STATUS`. */
  status: number
  claim(): void
}
class WelfareRow extends Row<Welfare> {
  readonly txt = this.label('txt')
  readonly rewardNode = this.list('rewardNode', RewardCell)
  readonly btn = this.button('ButtonComp', () => this.data.claim())

  show({ row, text, status }: Welfare): void {
    this.txt.text = text
    this.rewardNode.data = row.awardMagicPars ?? []
    this.btn.interactable = status === Active_CanGet
    this.btn.mark('news', status === Active_CanGet)
    this.btn.text = buttonTexts[status] ?? ''
    this.mark('ready', status === Active_CanGet)
    this.mark('claimed', status === Active_HasGet)
  }
}

/** The page of the weekly welfare (七日福利): free rewards, and a cheap gift bag. */
export default class QiRiFuLiView extends ActivityPage {
  readonly showlist = this.list('showlist', RewardCell)
  readonly btn_buy = this.button('btn_buy', () => this.#buy())
  readonly getGiftList = this.list('getGiftList', WelfareRow)
  /** The monsters that the player has killed this week. */
  killMonster = 0
  /** The row of the gift bag. */
  buyData: SubActiveRow | undefined

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.RECHARGE_SUCCESS, () => this.requestRes())
  }
  override draw(): void {
    super.draw()
    this.head.caption.text = '购买倒计时'
    this.showlist.data = this.data?.showreward ?? []
  }
  protected override onState(state: ActivityState): void {
    super.onState(state)
    this.killMonster = state.list.find(({ id }) => id === HUNT_ROW)?.count ?? 0
    this.head.countDown(state.time)
  }

  /** The rows stay in the order of the table. */
  protected override firstPositionOf(): number {
    return 0
  }
  /** All rows are shown, whatever the day of the server. */
  protected override isShown(): boolean {
    return true
  }
  protected drawRows(rows: readonly SubActiveRow[]): void {
    this.buyData = rows.find(({ id }) => id === BAG_ROW)
    const canBuy = this.buyData !== undefined && this.statusOf(this.buyData) === Active_NotGet
    this.btn_buy.interactable = canBuy
    this.btn_buy.text = canBuy ? this.#price() : '已购买'
    // the bag is in the list, too, but can only be bought by the button above
    this.getGiftList.data = rows.map(row => ({
      row,
      text: this.#textOf(row),
      status: this.statusOf(row),
      claim: () => this.claim(row),
    }))
  }
  #textOf({ id, desc = '', conditionMagicPars }: SubActiveRow): string {
    return id === HUNT_ROW ? format(desc, this.killMonster, conditionMagicPars?.[0]?.[0]) : desc
  }
  /** The id of the gift that pays for the bag: the amount in the second price of its row. */
  get #gift(): string {
    return String(this.buyData?.conditionMagicPars?.[1]?.[1] ?? '')
  }
  #price(): string {
    const price = DataManager.getData('GiftCfg', this.#gift)?.price
    return price === undefined ? '' : `${price}元购买`
  }
  #buy(): void {
    const row = this.buyData
    if (row && this.statusOf(row) === Active_NotGet)
      rechargeManager.sendRechargeById(this.#gift, { id: row.pid, subid: row.id })
  }
}

import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { format } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { Row } from '../../engine/page/View'
import { rechargeManager } from '../../needs/rechargeManager'
import { ActivityPage, type ActivityState } from '../pages/ActivityPage'
import { Cell } from '../pages/RewardRow'
import type { SubActiveRow } from '../tables'
import '../pages/RewardRow.css'

const { Active_NotGet, Active_CanGet, Active_HasGet } = ACTIVE_STATUS
const SOLD = 'yy_qifl_1'
const HUNT = 'yy_qifl_2'
const captions: Record<number, string> = {
  [Active_CanGet]: '领取奖励',
  [Active_HasGet]: '已领取',
  [Active_NotGet]: '条件不足',
}

interface Welfare {
  row: SubActiveRow
  text: string
  status: number
  claim(): void
}
class WelfareRow extends Row<Welfare> {
  readonly txt = this.label('txt')
  readonly rewardNode = this.list('rewardNode', Cell)
  readonly btn = this.button('ButtonComp', () => this.data.claim())

  show({ row, text, status }: Welfare): void {
    this.txt.text = text
    this.rewardNode.data = row.awardMagicPars ?? []
    this.btn.interactable = status === Active_CanGet
    this.btn.mark('news', status === Active_CanGet)
    this.btn.text = captions[status] ?? ''
    this.mark('ready', status === Active_CanGet)
    this.mark('claimed', status === Active_HasGet)
  }
}

/** The welfare of the week: what everybody can have, and a bag for a little money. */
export default class QiRiFuLiView extends ActivityPage {
  readonly showlist = this.list('showlist', Cell)
  readonly btn_buy = this.button('btn_buy', () => this.#buy())
  readonly getGiftList = this.list('getGiftList', WelfareRow)
  time = 0
  killMonster = 0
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
    this.time = state.time
    this.killMonster = state.list.find(({ id }) => id === HUNT)?.count ?? 0
    this.head.countDown(state.time)
  }

  protected override placeOf(): number {
    return 0
  }
  protected override isShown(): boolean {
    return true
  }
  protected drawRows(rows: readonly SubActiveRow[]): void {
    this.buyData = rows.find(({ id }) => id === SOLD)
    const isOpen = this.buyData !== undefined && this.statusOf(this.buyData) === Active_NotGet
    this.btn_buy.interactable = isOpen
    this.btn_buy.text = isOpen ? this.#price() : '已购买'
    this.getGiftList.data = rows.map(row => ({
      row,
      text:
        row.id === HUNT
          ? format(row.desc ?? '', this.killMonster, row.conditionMagicPars?.[0]?.[0])
          : (row.desc ?? ''),
      status: this.statusOf(row),
      claim: () => this.claim(row),
    }))
  }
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

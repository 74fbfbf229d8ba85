import { ACTIVE_STATUS, COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { FAKE_ITEM } from '../../items/things/ItemConst'
import { ItemManager } from '../../items/things/ItemManager'
import { isNeedless } from '../../items/things/ours'
import { MsgManager } from '../../ui/notices/MsgManager'
import { ActivityPage, type ActivityState } from '../pages/ActivityPage'
import { ActiveManager } from '../state/ActiveManager'
import { type ExchangeRow, isOffered } from './tables'
import '../pages/RewardRow.css'

const { GREEN, RED } = COLOR_CONST
/** The old seal, which monsters drop while the activity runs. */
const SEAL = '302501'

interface Exchange {
  row: ExchangeRow
  /** How often the player has used the offer. */
  done: number
  exchange(): void
}

function hasItem({ costItems }: ExchangeRow): boolean {
  const [item, count] = costItems[0] ?? ['', 0]
  return ItemManager.getAllItemCountById(item) >= count
}
const isAffordable = (row: ExchangeRow): boolean => hasItem(row) && GameAPI.me.allMoney >= row.moneyCount

class ExchangeLine extends Row<Exchange> {
  readonly item_cost1 = this.part('item_cost1', ItemCell)
  readonly item_cost2 = this.part('item_cost2', ItemCell)
  readonly item_get = this.part('item_get', ItemCell)
  readonly txt_count = this.label('txt_count')
  readonly txt_flag = this.child('txt_flag')
  readonly btn_buy = this.button('btn_buy', () => this.data.exchange())

  show({ row, done }: Exchange): void {
    const [costItem, costCount] = row.costItems[0] ?? ['', 0]
    const [rewardItem, rewardCount] = row.rewardItems[0] ?? ['', 0]
    const isLeft = done < row.maxCount
    const canPay = isAffordable(row)
    this.item_cost1.init({ id: costItem, count: costCount }, { showBinded: false })
    this.item_cost2.init({ id: FAKE_ITEM.MONEY, count: row.moneyCount }, { showBinded: false })
    this.item_get.init({ id: rewardItem, count: rewardCount }, { showBinded: false })
    this.txt_count.text = `兑换：${done}/${row.maxCount}`
    this.txt_count.color = isLeft ? GREEN : RED
    this.txt_flag.active = !canPay
    const isOwned = isNeedless([rewardItem])
    this.btn_buy.text = isOwned ? '已拥有' : '兑换'
    this.btn_buy.interactable = isLeft && !isOwned
    this.btn_buy.mark('news', isLeft && !isOwned && canPay)
  }
}

/** The exchange of old seals (古印兑宝), which monsters drop for some days. */
export default class XianShiDuiHuanView extends ActivityPage {
  protected override readonly heading = '活动说明'
  readonly coin = this.sprite('coin')
  readonly txt_own = this.label('txt_own')
  readonly exchanges = this.list('list', ExchangeLine)
  /** How often the player has used each offer. */
  readonly counts = new Map<string, number>()
  /** The day of the activity, from 1. */
  open_day = 0

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => {
      this.#showSeals()
      this.updateRed()
    })
  }
  override draw(): void {
    super.draw()
    void this.coin.load(ItemManager.getItemIcon(SEAL))
    this.#showSeals()
  }
  #showSeals(): void {
    this.txt_own.text = ItemManager.getAllItemCountById(SEAL)
  }

  protected override onState(state: ActivityState): void {
    super.onState(state)
    this.open_day = Number(state.count)
    for (const { id, count } of state.list) this.#setCount(id, count)
  }
  /** Saves how often the player has used an offer. Its status stays `Active_NotGet`: only the count matters. */
  #setCount(id: string, count: number): void {
    this.counts.set(id, count)
    const activity = this.data?.id ?? ''
    ActiveManager.instance.updateSubActiveStatus(activity, id, ACTIVE_STATUS.Active_NotGet, { count })
  }

  protected drawRows(): void {
    this.exchanges.data = rows('XianShiDuiHuanCfg')
      .filter(row => row.kaiFuActivityId === this.data?.id && isOffered(row, this.open_day))
      .map(row => ({ row, done: this.counts.get(row.id) ?? 0, exchange: () => this.#exchange(row) }))
  }

  /** Checks the price again, since the player may have got a seal after the page was drawn. */
  #exchange(row: ExchangeRow): void {
    const done = this.counts.get(row.id) ?? 0
    if (done >= row.maxCount) return
    if (!isAffordable(row)) {
      // the error names the missing item and shows where to get it; without an item, the coins are missing
      MsgManager.showError('e_public_3', [hasItem(row) ? '' : (row.costItems[0]?.[0] ?? '')])
      return
    }
    ActiveManager.instance.sendMsgReward(row.kaiFuActivityId, row.id, (_, _reply, result) => {
      if (result === 0) this.#setCount(row.id, (this.counts.get(row.id) ?? 0) + 1)
      else this.requestRes()
      this.updateRed()
    })
  }
}

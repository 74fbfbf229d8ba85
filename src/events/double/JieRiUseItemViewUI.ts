import { RewardPage, targetOf } from '../../activities/pages/RewardPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { SubActiveRow } from '../../activities/tables'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import ItemCell from '../../items/cells/ItemCell'
import { EXCHANGE, OFFERS } from './rules'

const skipTo = (activity: string) => EventUtils.instance.emit(EventType.SKIP_NEWYEAR_PANEL, activity)

/** The next of these counts that was not reached yet, else the last one. */
function nextGood(list: string, count: number): number {
  const counts = list.split(',').map(Number)
  return counts.find(good => good > count) ?? counts.at(-1) ?? 0
}

/** Rewards for the number of things of the festival that were opened. */
export default class JieRiUseItemView extends RewardPage {
  readonly btnDuiHuan = this.button('btnDuiHuan', () => skipTo(EXCHANGE))
  readonly btnTeHui = this.button('btnTeHui', () => skipTo(OFFERS))
  readonly itemCell = this.part('itemCell', ItemCell)
  readonly txtNowCount = this.label('txtNowCount')
  readonly txtNextGoodItem = this.label('txtNextGoodItem')

  override onLoad(): void {
    super.onLoad()
    // they are opened in the bag, beside this page
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => this.requestRes())
  }
  override draw(): void {
    super.draw()
    this.btnTeHui.node.active = ActiveManager.instance.activeOpenByCfg(OFFERS)
  }
  protected override drawRows(rows: readonly SubActiveRow[]): void {
    super.drawRows(rows)
    const count = Number(this.count)
    this.txtNowCount.text = `已经开启次数:${count}`
    const good = String(DataManager.getData('HuoDongConstCfg', 'jinQiuLiHeGoodReward')?.value ?? '')
    const next = rows.find(row => targetOf(row) === nextGood(good, count))
    const [id, amount] = next?.awardMagicPars?.[0] ?? []
    if (!next || id === undefined) return
    this.itemCell.init({ id: String(id), count: Number(amount) }, { showBinded: false })
    this.txtNextGoodItem.text = `${this.goalOf(next)}可领取`
  }
}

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

/** The next highlighted target that the player hasn't reached yet, otherwise the last one. */
function nextHighlight(list: string, count: number): number {
  const targets = list.split(',').map(Number)
  return targets.find(target => target > count) ?? targets.at(-1) ?? 0
}

/** Rewards for the number of opened stockings (开袜有礼). The page highlights the next great one. */
export default class JieRiUseItemView extends RewardPage {
  readonly btnDuiHuan = this.button('btnDuiHuan', () => skipTo(EXCHANGE))
  readonly btnTeHui = this.button('btnTeHui', () => skipTo(OFFERS))
  readonly itemCell = this.part('itemCell', ItemCell)
  readonly txtNowCount = this.label('txtNowCount')
  readonly txtNextGoodItem = this.label('txtNextGoodItem')

  override onLoad(): void {
    super.onLoad()
    // the player opens stockings in the bag while this page is open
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
    const highlights = String(DataManager.getData('HuoDongConstCfg', 'jinQiuLiHeGoodReward')?.value ?? '')
    const next = rows.find(row => targetOf(row) === nextHighlight(highlights, count))
    const [id, amount] = next?.awardMagicPars?.[0] ?? []
    if (!next || id === undefined) return
    this.itemCell.init({ id: String(id), count: Number(amount) }, { showBinded: false })
    this.txtNextGoodItem.text = `${this.goalOf(next)}可领取`
  }
}

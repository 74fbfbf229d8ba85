import type { SubActiveRow } from '../../activities/tables'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import UIManager from '../../ui/panels/UIManager'
import { GiftBagPage } from './GiftBagPage'

/** Ms: a thousand days. Nobody waits for the end of what lasts longer. */
const FAR = 86_400_000_000

/** A way to where what the bags bring is used. Things that differ by job have ":" between them. */
interface Way {
  open: string
  parma: { itemId: string }
}

class WayRow extends Row<Way> {
  readonly item = this.part('item', ItemCell)
  readonly btn_skip = this.button('btn_skip', () =>
    UIManager.instance?.showOrHidePanel(this.data.open, this.data.parma),
  )
  show({ parma }: Way): void {
    const ids = parma.itemId.split(':')
    this.item.init({ id: ids[GameAPI.me.job] ?? ids[0] ?? '' }, { showBinded: false })
  }
}

/** A shop of bags that stays, with rewards along the way, and the ways to where one needs them. */
export default class TeHuiLiBaoView extends GiftBagPage {
  readonly skipItems = this.list('skipItems', WayRow)
  readonly txt_all_times = this.label('txt_all_times')
  readonly txtTime = this.label('head/left/downTime')

  override draw(): void {
    super.draw()
    this.refreshSkip()
    if (!this.data || (this.leftTime(this.data) ?? 0) <= FAR) return
    this.head.left.active = true
    this.txtTime.text = '永久'
  }

  protected refreshSkip(): void {
    const ways: Way[] = []
    try {
      for (const text of this.data?.skipView ?? []) ways.push(JSON.parse(String(text)) as Way)
    } catch (error) {
      GameUtils.reportError(error)
    }
    this.skipItems.node.active = ways.length > 0
    this.skipItems.data = ways
  }

  protected override drawBonuses(rows: readonly SubActiveRow[]): void {
    super.drawBonuses(rows)
    this.txt_all_times.text = `${this.bought}次`
  }
}

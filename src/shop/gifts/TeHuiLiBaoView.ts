import type { SubActiveRow } from '../../activities/tables'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import UIManager from '../../ui/panels/UIManager'
import { GiftBagPage } from './GiftBagPage'

/** A thousand days in ms. The page shows no countdown for activities that last longer. */
const THOUSAND_DAYS = 86_400_000_000

/** A link to the window in which the bags' items are used. Ids for the three professions are joined by ":". */
interface Link {
  /** The window. */
  open: string
  /** Its parameters. The misspelled name stands in the design table. */
  parma: { itemId: string }
}

class LinkRow extends Row<Link> {
  readonly item = this.part('item', ItemCell)
  readonly btn_skip = this.button('btn_skip', () =>
    UIManager.instance?.showOrHidePanel(this.data.open, this.data.parma),
  )
  show({ parma }: Link): void {
    const ids = parma.itemId.split(':')
    this.item.init({ id: ids[GameAPI.me.job] ?? ids[0] ?? '' }, { showBinded: false })
  }
}

/**
 * The page of a lasting shop for gift bags, with rewards for many of them, and links to the windows where they are
 * used.
 */
export default class TeHuiLiBaoView extends GiftBagPage {
  readonly skipItems = this.list('skipItems', LinkRow)
  readonly txt_all_times = this.label('txt_all_times')
  readonly txtTime = this.label('head/left/downTime')

  override draw(): void {
    super.draw()
    this.refreshSkip()
    if (!this.data || (this.leftTime(this.data) ?? 0) <= THOUSAND_DAYS) return
    this.head.left.active = true
    this.txtTime.text = '永久'
  }

  /** Shows the links. A mistake in the table hides only those after it. */
  protected refreshSkip(): void {
    const links: Link[] = []
    try {
      for (const text of this.data?.skipView ?? []) links.push(JSON.parse(String(text)) as Link)
    } catch (error) {
      GameUtils.reportError(error)
    }
    this.skipItems.node.active = links.length > 0
    this.skipItems.data = links
  }

  protected override drawBonuses(rows: readonly SubActiveRow[]): void {
    super.drawBonuses(rows)
    this.txt_all_times.text = `${this.bonusProgress}次`
  }
}

import { menuFor } from '../bag/itemMenus'
import type { Item, ShownItem } from '../things/stock'
import LookBody from './LookBody'
import { MenuTips } from './ThingTips'

/** The base of tips for items that give a look: fashions and titles. */
export abstract class LookTips extends MenuTips {
  readonly body = this.part('body', LookBody)

  protected override get areas() {
    return [this.body.boxContent, this.body.boxSuit, this.itemMenus.node]
  }

  override updateByDataSource(): void {
    const item = this.dataSource as ShownItem | null
    if (!item) return
    this.showMenu(item as Item, item.realId ? menuFor(item as Item) : undefined)
    this.showLook(item)
  }
  protected abstract showLook(item: ShownItem): void
}

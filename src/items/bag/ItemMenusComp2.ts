import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MyLog } from '../../core/MyLog'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import type { Item } from '../things/stock'
import { type ItemMenu, type Menu, menuOf } from './itemMenus'

/** Tips of items, which close after an action. */
const tipPanels = [
  PANEL_ID.EquipTips,
  PANEL_ID.ItemTips,
  PANEL_ID.ItemSpecialTips,
  PANEL_ID.FashionTips,
  PANEL_ID.TitleTips,
]

class MenuButton extends Row<ItemMenu> {
  readonly txt = this.label('txt')
  override onLoad(): void {
    this.click('', () => this.node.parent?.parent?.getComponent(ItemMenusComp2)?.press(this.data))
  }
  show({ label, isFinal }: ItemMenu): void {
    this.txt.text = label
    this.mark('red', isFinal === true)
  }
}

/** The menu in an item's tip. Its subclass `ItemMenusComp` is the menu that a right click opens. */
export class ItemMenusComp2 extends ComponentBase {
  static override readonly className: string = 'ItemMenusComp2'

  readonly buttons = this.list('layout', MenuButton)
  /** On desktops a tip follows the pointer, so that it has no buttons but names the entries of the right-click menu. */
  protected readonly hasButtons: boolean = ConfigAPI.isMobile
  #item: Item | null = null

  /** Shows the item's menu of a type; nothing if no entry suits the item. */
  show({ type, itemInfo }: { type: Menu; itemInfo: Item }): void {
    const menu = menuOf(type, itemInfo)
    this.#item = itemInfo
    this.buttons.data = this.hasButtons ? menu : []
    this.node.active = menu.length > 0
    if (!this.hasButtons) this.label('hint').text = `右键：${menu.map(({ label }) => label).join('、')}`
  }

  /** Runs an entry, and closes the tip. */
  press(entry: ItemMenu): void {
    MyLog.log('ItemMenusComp event:', entry.label)
    if (!this.#item) return
    entry.run(this.#item)
    for (const panel of tipPanels) EventUtils.instance.emit(EventType.CLOSE_TIPS, panel)
    UIManager.instance?.closePanel(PANEL_ID.TipsPanel)
  }
}

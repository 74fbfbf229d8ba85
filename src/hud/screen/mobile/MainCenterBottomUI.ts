import { CellType } from '../../../combat/quickbar/QuickBarManager'
import { ATT } from '../../../config/ATT'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import type { AttrChanges } from '../../../core/events'
import { GameAPI } from '../../../core/GameAPI'
import { Node } from '../../../engine/Node'
import { Label } from '../../../engine/page/Label'
import { mark } from '../../../engine/page/PageSkin'
import { widget } from '../../../engine/page/View'
import { tween } from '../../../engine/tween'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { UIBase } from '../../../ui/panels/UIBase'
import UIManager from '../../../ui/panels/UIManager'
import { hasWindow } from '../../../ui/panels/windows'
import { MapManager } from '../../../world/map/MapManager'
import { addValueTip } from '../buttonTips'
import { cheer, mayCheer } from '../cheering'
import { showSlot } from '../quickCells'
import { Bubbles } from './Bubbles'
import { flyExperience } from './flyingIcons'
import { SlayerNumbers } from './SlayerNumbers'

/** The slots of the quick bar that hold items on phones (see `QuickBarManager`). */
const ITEM_SLOTS = [20, 21, 22, 23, 24]
/** The first page of the settings' window. */
const SETTINGS_PAGE = 0
/** The smallest gain of health that is shown as a number. */
const RISE = 100

/** The phone's lower middle: items, the attack mode, bubbles, and the state of automatic walking and fighting. */
export default class MainCenterBottom2 extends UIBase {
  static override readonly className: string = 'MainCenterBottom'

  readonly nodeNotice = this.part('nodeNotice', Bubbles)
  readonly txt_lv = this.label('txt_lv')
  readonly btn_guwu = this.button('btn_guwu', cheer)
  readonly numbers = this.part('nodeFlyTulong', SlayerNumbers)

  override onLoad(): void {
    super.onLoad()
    addValueTip(this.txt_lv.node, 'exp')
    this.click('AutoBox/box', () =>
      UIManager.instance?.showOrHidePanel(PANEL_ID.SettingsPanel, SETTINGS_PAGE),
    )
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ATTR_CHANGE, this.updateAttr, this)
    events.addEvent(EventType.PLAY_EXP_ANIMATION, this.onPlayExpAction, this)
    events.addEvent(EventType.REFRESH_QUICKCELL, this.initQuickBarCell, this)
    events.addEvent(EventType.MAP_ENTER, () => this.refreshMapBtnStatus())
    this.child('chatNode').active = hasWindow(PANEL_ID.ChatPanel)
    this.#showLevel()
    this.initQuickBarCell()
    this.refreshMapBtnStatus()
  }

  updateAttr(changes: AttrChanges): void {
    if (ATT.net_zslevel in changes || ATT.net_level in changes) this.#showLevel()
    const health = changes[ATT.net_hp]
    const gain = health ? Number(health.newValue) - Number(health.oldValue) : 0
    if (gain >= RISE) this.#playHpChange(gain)
  }

  #showLevel(): void {
    const reborn = GameAPI.numberOf(ATT.net_zslevel)
    this.txt_lv.text = `${reborn > 0 ? `${reborn}转` : ''}${GameAPI.me.level}级`
  }

  /** Shows a gain of health above the first potion. */
  #playHpChange(gain: number): void {
    const rise = this.child(`cell${ITEM_SLOTS[0]}`).addChild(new Node('rise'))
    mark(rise, 'rise')
    widget(rise, Label).text = `+${gain}`
    tween(rise)
      .tag(this.uid)
      .to(0.5, { y: 40 }, 'sineOut')
      .delay(0.5)
      .call(() => rise.destroy())
      .start()
  }

  onPlayExpAction(gained: number): void {
    flyExperience(gained, this.child('ExpBar/txtExp'), this.uid)
  }

  initQuickBarCell(): void {
    for (const slot of ITEM_SLOTS) showSlot(this.node, slot, { whenEmpty: CellType.ITEM_CELL })
  }

  refreshMapBtnStatus(): void {
    this.nodeNotice.node.active = !MapManager.getInstance().isKuaFuMap()
    this.btn_guwu.node.active = mayCheer()
  }
}

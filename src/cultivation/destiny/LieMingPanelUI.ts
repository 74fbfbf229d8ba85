import { EventProxy } from '../../core/EventProxy'
import { EventUtils } from '../../core/EventUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import { DestinyTab } from './LieMingManager'

/** The window of the destinies (命格): the worn ones, the hunt, and the shop. */
export default class LieMingPanel extends TabPanel {
  readonly pages = [
    { title: '命 格', view: PANEL_ID.LMDestinyView },
    { title: '猎 命', view: PANEL_ID.LMJackPotView },
    { title: '极品兑换', view: PANEL_ID.LMExchangeView },
  ]

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent('LIE_MING_OPEN_VIEW', (tab = DestinyTab.WORN) => this.tab.open(tab))
  }
  /** Opens the tab that was open before, unless the link names one. */
  protected override firstTab(): number {
    return this.curSubIndex
  }
  /** If a link has a `tab` and a `subtab`, the `subtab` names the page. */
  override refresh(params?: unknown): void {
    super.refresh((params as { subtab?: number } | null)?.subtab ?? params)
  }
  override onSelectTab(index: number): void {
    super.onSelectTab(index)
    if (index !== DestinyTab.HUNT) EventUtils.instance.emit('LIE_MING_TAB_CHANGE')
  }
  override preClose(): void {
    EventUtils.instance.emit('LIE_MING_TAB_CHANGE')
  }
}

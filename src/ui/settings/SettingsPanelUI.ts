import { ConfigAPI } from '../../core/ConfigAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { PANEL_ID } from '../panels/PANEL_ID'
import { UIPanel } from '../panels/UIPanel'
import { hasWindow } from '../panels/windows'
import { TabComp } from '../widgets/TabComp'

const pages = [
  PANEL_ID.SettingsView,
  PANEL_ID.ProtectionView,
  PANEL_ID.CombatView,
  PANEL_ID.PickupView,
  PANEL_ID.QuickCodeView,
] as const

/** Pages that nobody has built yet have no tab, and phones have no keys. */
const isOffered = (page: PANEL_ID): boolean =>
  hasWindow(page) && !(page === PANEL_ID.QuickCodeView && ConfigAPI.isMobile)

/** All that the player can choose about the game. */
export default class SettingsPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  readonly subNode = this.child('subNode')

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => {
      const page = pages[index]
      if (page) this.showSubUI(page, this.subNode)
    }
  }

  /** Command links name the tab by a text of digits. */
  override refresh(tab?: number | string | null): void {
    for (const [i, page] of pages.entries()) this.tab.setToggleActive(i, isOffered(page))
    const wanted = Number(tab ?? -1)
    this.tab.open(this.tab.getToggleActive(wanted) ? wanted : this.tab.getFirstActiveIndex())
  }

  override preClose(): void {
    UserConfigManager.save()
    UserConfigManager.saveGuajiSettings2Svr()
    UserConfigManager.savePickupSettings2Svr()
  }
}

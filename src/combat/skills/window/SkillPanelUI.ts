import { ConfigAPI } from '../../../core/ConfigAPI'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { UIPanel } from '../../../ui/panels/UIPanel'
import { TabComp } from '../../../ui/widgets/TabComp'

const pages = [
  { title: '技 能', view: PANEL_ID.SkillView },
  { title: '设 置', view: PANEL_ID.QuickSetSkinView },
  { title: '道 具', view: PANEL_ID.QuickSetPropView },
]

/** What the player can do, and what lies under the thumb. */
export default class SkillPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  readonly txtTitle = this.label('txtTitle')
  readonly subNode = this.child('subNode')

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.onSelectTab(index)
    // with a mouse one drags skills and things to the keys themselves
    for (const index of [1, 2]) this.tab.setToggleActive(index, ConfigAPI.isMobile)
    this.tab.node.active = ConfigAPI.isMobile
  }

  /** A text names the tab. */
  override refresh(tab?: unknown): void {
    const wanted = typeof tab === 'string' ? Number(tab) : -1
    this.tab.open(this.tab.getToggleActive(wanted) ? wanted : this.tab.getFirstActiveIndex())
  }

  onSelectTab(index: number): void {
    const page = pages[index]
    if (!page) return
    this.txtTitle.text = page.title
    this.showSubUI(page.view, this.subNode)
  }
}

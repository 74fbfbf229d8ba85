import { sysOpenManager } from '../../needs/sysOpenManager'
import { vipManager } from '../../needs/vipManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow } from '../../ui/panels/windows'
import { TabComp } from '../../ui/widgets/TabComp'

interface Page {
  title: string
  view: PANEL_ID
  /** The feature that must be open. */
  system?: string
  /** The privilege without which it isn't shown, and how the window that offers it is told. */
  right?: 'Storage' | 'Recycle'
}
const pages: readonly Page[] = [
  { title: '背 包', view: PANEL_ID.BagView },
  { title: '仓 库', view: PANEL_ID.StorageView, right: 'Storage' },
  { title: '回 收', view: PANEL_ID.RecyleView, right: 'Recycle' },
  { title: '捐 献', view: PANEL_ID.JuanxianPanel, system: 'so_zhuangbeijuanxian' },
]

/** The bag, and what else one does with many things at once. */
export default class BagPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  readonly txtTitle = this.label('txtTitle')
  readonly subNode = this.child('subNode')
  curSubIndex = -1
  /** Whoever opens the page for the player may leave its privilege aside. */
  checkVip_storage = true
  checkVip_recycle = true

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCheckCb = index => this.onSelectCheck(index)
    this.tab.onSelectCb = index => this.onSelectTab(index)
  }

  /** A text of digits names the tab; as `par1` it opens without the privilege. */
  override refresh(params?: string | { par1?: string } | null): void {
    for (const [i, { view, system }] of pages.entries())
      this.tab.setToggleActive(i, hasWindow(view) && (!system || sysOpenManager.isOpenById(system)))
    const shown = pages.filter((_, i) => this.tab.getToggleActive(i))
    this.tab.node.active = shown.length > 1
    const isFree = typeof params === 'object' && params?.par1 !== undefined
    const wanted = Number((typeof params === 'object' ? params?.par1 : params) ?? -1)
    if (isFree && wanted === 1) this.checkVip_storage = false
    if (isFree && wanted === 2) this.checkVip_recycle = false
    this.tab.open(this.tab.getToggleActive(wanted) ? wanted : this.tab.getFirstActiveIndex())
    // a page that was refused leaves the bag
    if (this.curSubIndex < 0) this.tab.open(0)
  }

  onSelectCheck(index: number): boolean {
    const right = pages[index]?.right
    if (!right) {
      this.checkVip_storage = this.checkVip_recycle = true
      return true
    }
    const isChecked = right === 'Storage' ? this.checkVip_storage : this.checkVip_recycle
    // the way to the recycler is for those who could be members
    if (right === 'Recycle' && !hasWindow(PANEL_ID.VipPanel)) return true
    if (!isChecked || vipManager.checkPermission(right)) return true
    UIManager.instance?.showPanel(PANEL_ID.StorageTransformPanel, right.toLowerCase())
    return false
  }

  onSelectTab(index: number): void {
    const page = pages[index]
    if (!page) return
    this.curSubIndex = index
    this.txtTitle.text = page.title
    this.showSubUI(page.view, this.subNode)
  }

  /** The next opening begins with the bag. */
  override preClose(): void {
    this.tab.selectIndex = 0
  }
}

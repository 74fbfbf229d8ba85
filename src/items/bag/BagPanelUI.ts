import { vipManager } from '../../needs/vipManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'

interface Page extends TabPage {
  /** The privilege without which it isn't shown, and how the window that offers it is told. */
  right?: 'Storage' | 'Recycle'
}

/** The bag, and what else one does with many things at once. */
export default class BagPanel extends TabPanel<Page> {
  readonly pages = [
    { title: '背 包', view: PANEL_ID.BagView },
    { title: '仓 库', view: PANEL_ID.StorageView, right: 'Storage' },
    { title: '回 收', view: PANEL_ID.RecyleView, right: 'Recycle' },
    { title: '捐 献', view: PANEL_ID.JuanxianPanel, system: 'so_zhuangbeijuanxian' },
  ] as const
  /** Turned off by callers that open the page without its privilege. */
  checkVip_storage = true
  checkVip_recycle = true
  #isRefused = false

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCheckCb = index => this.onSelectCheck(index)
  }

  /** A text of digits names the tab; as `par1` it opens without the privilege. */
  override refresh(params?: string | { par1?: string } | null): void {
    if (typeof params === 'object' && params?.par1 === '1') this.checkVip_storage = false
    if (typeof params === 'object' && params?.par1 === '2') this.checkVip_recycle = false
    this.#isRefused = false
    super.refresh(params)
    // a page that was refused leaves the bag
    if (this.curSubIndex < 0 || this.#isRefused) this.tab.open(0)
  }

  onSelectCheck(index: number): boolean {
    const { right }: Page = this.pages[index] ?? this.pages[0]
    if (!right) {
      this.checkVip_storage = this.checkVip_recycle = true
      return true
    }
    const isChecked = right === 'Storage' ? this.checkVip_storage : this.checkVip_recycle
    if (!isChecked || vipManager.checkPermission(right)) return true
    this.#isRefused = true
    UIManager.instance?.showPanel(PANEL_ID.StorageTransformPanel, right.toLowerCase())
    return false
  }

  /** The next opening begins with the bag. */
  override preClose(): void {
    this.tab.selectIndex = 0
  }
}

import { RECYCLING_PAGE } from '../../config/enums'
import { vipManager } from '../../needs/vipManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'

interface Page extends TabPage {
  /** The privilege that the page needs. Without it a window opens that offers it. */
  right?: 'Storage' | 'Recycle'
}

/** The window of the bag, with pages for the storage, recycling and donations. */
export default class BagPanel extends TabPanel<Page> {
  readonly pages = [
    { title: '背 包', view: PANEL_ID.BagView },
    { title: '仓 库', view: PANEL_ID.StorageView, right: 'Storage' },
    { title: '回 收', view: PANEL_ID.RecyleView, right: 'Recycle' },
    { title: '捐 献', view: PANEL_ID.JuanxianPanel, system: 'so_zhuangbeijuanxian' },
  ] as const
  /**
   * Whether storage and recycling need their privilege. Callers that open such a page for everybody turn this off, and
   * it is on again once the player opens a page that needs none.
   */
  checkVip_storage = true
  checkVip_recycle = true
  /** Whether the player lacked the privilege for the page that was to open. */
  #isRefused = false

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCheckCb = index => this.onSelectCheck(index)
  }

  /**
   * A text of digits is the index of a tab. With `par1` the storage ("1") or recycling ("2") opens without its
   * privilege.
   */
  override refresh(params?: string | { par1?: string } | null): void {
    if (typeof params === 'object' && params?.par1 === '1') this.checkVip_storage = false
    if (typeof params === 'object' && params?.par1 === RECYCLING_PAGE) this.checkVip_recycle = false
    this.#isRefused = false
    super.refresh(params)
    // if a page was refused the window shows the bag
    if (this.curSubIndex < 0 || this.#isRefused) this.tab.open(0)
  }

  /** Whether a page may open. If the player lacks its privilege, a window says where else he finds the service. */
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

  /** Makes the window open with the bag again next time. */
  override preClose(): void {
    this.tab.selectIndex = 0
  }
}

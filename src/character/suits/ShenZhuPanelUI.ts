import { POP_CHECK_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import type { SlotParams } from '../../forging/levels/RaisingPage'
import { RedPointComp } from '../../hud/redpoints/RedPointComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import { PopManager } from '../../ui/questions/PopManager'
import SMXiLianView from './SMXiLianViewUI'

/** The question about an unsaved result of washing, which the player can switch off. */
const check = POP_CHECK_CONST.SHENZHUXILIAN

/** The window with all ways to improve the gear of gods and demons (神魔). */
export default class ShenZhuPanel extends TabPanel {
  readonly pages = [
    { title: '主 宰', view: PANEL_ID.SMDominateView, system: 'so_shenmozhuzai' },
    { title: '附 魔', view: PANEL_ID.SMFuMoView, system: 'so_shenmofumo' },
    { title: '精 炼', view: PANEL_ID.SMJingLianView, system: 'so_shenmojinglian' },
    { title: '洗 炼', view: PANEL_ID.SMXiLianView, system: 'so_shenmoxilian' },
    { title: '附 灵', view: PANEL_ID.SMFuLingView, system: 'so_shenmofuling' },
  ]
  readonly dots = this.tab.node.children.map(({ name }) => this.part(`tab/${name}`, RedPointComp))
  /** The slot that the next opened page chooses. It is reset after that. */
  tabIndex2: number | string = 0

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCheckCb = index => this.#mayLeave(index)
  }

  override refresh(params?: unknown): void {
    if (typeof params === 'object') this.tabIndex2 = (params as { tab2?: string } | null)?.tab2 ?? 0
    super.refresh(params)
  }

  protected override paramsOf(): SlotParams {
    const selectIndex = this.tabIndex2
    this.tabIndex2 = 0
    return { selectIndex }
  }

  /** Whether the player can leave the tab at once. An unsaved better result of washing needs a confirmation. */
  #mayLeave(index: number): boolean {
    // if he has turned the question off, the result isn't discarded, and is shown again when he returns
    if (SMXiLianView.isSave || PopManager.hasCheckType(check)) return true
    const go = () => {
      SMXiLianView.giveUp()
      this.tab.selectIndex = index
    }
    PopManager.openPop('您有未保存的属性，确定要放弃吗？', go, { check })
    return false
  }
  override onClickClose(): void {
    if (SMXiLianView.isSave) {
      super.onClickClose()
      return
    }
    const close = () => {
      SMXiLianView.giveUp()
      super.onClickClose()
    }
    PopManager.openPop(Lang.xilian_better_tips, close, { check })
  }
}

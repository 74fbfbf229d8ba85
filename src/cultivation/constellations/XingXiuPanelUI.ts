import { POP_CHECK_CONST } from '../../config/enums'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import { PopManager } from '../../ui/questions/PopManager'
import { casting } from './casting'

/** The question before an undecided result of recasting is discarded. The player can turn it off. */
const QUESTION = POP_CHECK_CONST.XINGXIU_CHONGZHU

/** The window of the constellations (星宿): their stars, and recasting their gear. */
export default class XingXiuPanel extends TabPanel {
  readonly pages = [
    { title: '升 星', view: PANEL_ID.XingXiuUpStarView, dots: [RedPointId.xingxiu] },
    { title: '重 铸', view: PANEL_ID.XingXiuChongZhuView },
  ]

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCheckCb = index => {
      // without the question the tab changes at once, and the result stays undecided
      if (casting.isSave || PopManager.hasCheckType(QUESTION)) return true
      casting.ask(() => {
        this.tab.selectIndex = index
      })
      return false
    }
  }
  /** Opens the tab that was open before, unless the link names one. */
  protected override firstTab(): number {
    return this.curSubIndex
  }
  override onClickClose(): void {
    casting.ask(() => super.onClickClose())
  }
}

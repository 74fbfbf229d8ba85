import { ActiveManager } from '../../activities/state/ActiveManager'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_IDS, COLOR_CONST } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { type ComparedLine, MagicManager } from '../../core/MagicManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { isHighlighted } from '../../ui/costs/AttrBaseComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'
import UIManager from '../../ui/panels/UIManager'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'

/** A title that helps with reincarnation and is sold in the first days of a server. */
const TITLE = 'szzg001'
/** The activity that sells it, and the group of activities that it belongs to. */
const { Activity_szlb: ACTIVITY, Activity_kfhd: HALL } = ACTIVE_IDS
/** The last day of the server on which the title is offered, and the lowest level of players who see the offer. */
const [LAST_DAY, LOWEST_LEVEL] = [7, 100]
/** The title's attribute that the offer leaves out: more material for reincarnation. */
const UNLISTED = '转生材料爆率'

class GainRow extends Row<ComparedLine> {
  readonly txt_magic = this.label('txt_magic')
  readonly txt_par = this.label('txt_par')
  show(line: ComparedLine): void {
    const color = isHighlighted(line) ? COLOR_CONST.PINK : ''
    this.txt_magic.text = `${line.name}：`
    this.txt_par.text = line.value
    this.txt_magic.color = color
    this.txt_par.color = color
  }
}

/** The window of reincarnation (转生), inner power, cultivation, holy beasts and the spirit treasure. */
export default class ZhuanShengPanel extends TabPanel {
  readonly pages = [
    { title: '转 生', view: PANEL_ID.ZhuanShengView, dots: [RedPointId.zhuansheng] },
    { title: '内 功', view: PANEL_ID.NeiGongView, system: 'so_neigong', dots: [RedPointId.neigong] },
    { title: '修 炼', view: PANEL_ID.XiuLianView, system: 'so_xiulian', dots: [RedPointId.xiulian] },
    { title: '圣 兽', view: PANEL_ID.ShengShouView, system: 'so_shengshou', dots: [RedPointId.shengshou] },
    { title: '灵 宝', view: PANEL_ID.LingBaoView, system: 'so_lingbao', dots: [RedPointId.lingbao] },
  ]
  readonly guideNode = this.child('guideNode')
  readonly effectTitle = this.part('guideNode/effectTitle', EffectUIComp)
  readonly listComp = this.list('guideNode/listComp', GainRow)

  override onLoad(): void {
    super.onLoad()
    this.click('guideNode', () =>
      UIManager.instance?.showPanel(PANEL_ID.ActivityPanel, { hdId: HALL, tab: ACTIVITY }),
    )
  }

  override onSelectTab(index: number): void {
    super.onSelectTab(index)
    this.#showOffer(index)
  }

  /** Shows the offer of the title next to the first tab, while it is sold. */
  #showOffer(tab: number): void {
    const title = DataManager.getData('TitleCfg', TITLE)
    const isShown =
      tab === 0 &&
      title !== undefined &&
      ActiveManager.instance.getLeftTime(ACTIVITY) > 0 &&
      ServerTimeUtils.getOpenServerDay() <= LAST_DAY &&
      GameAPI.numberOf(ATT.net_level) >= LOWEST_LEVEL &&
      !GameAPI.me.titleList[TITLE]
    this.guideNode.active = isShown
    this.mark('guided', isShown)
    // the window makes room for the offer at its right
    this.node.setPosition(isShown ? -100 : 0, 0)
    if (!isShown) return
    const lines = MagicManager.getCompareMagicAttr(title.magic, title.magicPars)
    this.listComp.data = lines.filter(({ name }) => !name.includes(UNLISTED))
    this.effectTitle.play(title.resId ?? 0)
  }
}

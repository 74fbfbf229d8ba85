import { POP_CHECK_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { TimeDisplay } from '../../core/DateUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { PfManger } from '../../platform/channel/PfManger'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { claim } from './claims'
import { HBManager } from './HBManager'
import type HBRecyclePanel from './HBRecyclePanelUI'
import { isDue, offersOf } from './offers'
import PieceOffers, { takesBetter } from './PieceOffers'
import { Kind } from './rules'
import { inYuan } from './texts'

/** The day of the server with which the page closes if its offers name none: it is meant for new servers. */
const LAST_DAY = 7
/** The index of this page in its window. */
const OWN_INDEX = 0

/** The page on which single pieces are handed in, during the server's first weeks. */
export default class DanjianView extends UIBase {
  readonly leftTime = this.part('leftTime', TimerComp)
  readonly receivedNum = this.label('receivedNum')
  readonly getAllBtn = this.button('getAllBtn', () => this.#claimAll())
  readonly offers = this.part('offers', PieceOffers)

  override onLoad(): void {
    super.onLoad()
    // only one edition of the game has this button
    this.getAllBtn.node.active = PfManger.isBellwyn
    this.offers.onDrawn = () => {
      const claimed = HBManager.getSelfHBCountByType(Kind.SINGLE)
      this.receivedNum.text = `${inYuan(claimed)}/${inYuan(HBManager.DJHBAllCount)}`
    }
  }

  override refresh(): void {
    this.offers.open(Kind.SINGLE)
    super.refresh()
  }
  override draw(): void {
    this.offers.draw()
    const [first] = offersOf(Kind.SINGLE)
    this.leftTime.init({
      endText: '已结束',
      display: TimeDisplay.DISPLAY_D_OR_H,
      onEnd: () =>
        UIManager.instance?.getPanelByName<HBRecyclePanel>(PANEL_ID.HBRecyclePanel)?.closePage(OWN_INDEX),
    })
    this.leftTime.countDown(ServerTimeUtils.getBrithLeftTimeToDay(Number(first?.openDay ?? LAST_DAY)))
  }
  override preClose(): void {
    this.leftTime.stop()
  }

  #claimAll(): void {
    const due = offersOf(Kind.SINGLE).filter(isDue)
    const send = () => {
      for (const offer of due) claim(offer)
    }
    if (!due.length) MsgManager.showError('e_hongbao')
    else if (!due.some(takesBetter)) send()
    else PopManager.openPop(Lang.hongbao_desc2, send, { check: POP_CHECK_CONST.HB_RECYCLE })
  }
}

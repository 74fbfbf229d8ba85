import { UIBase } from '../../ui/panels/UIBase'
import { HBManager } from './HBManager'
import PieceOffers from './PieceOffers'
import { Kind } from './rules'
import { inYuan } from './texts'

/** The page on which divine pieces with enough stars are handed in. */
export default class ShenZhuangRecycleView extends UIBase {
  readonly receivedNum = this.label('receivedNum')
  readonly offers = this.part('offers', PieceOffers)

  override onLoad(): void {
    super.onLoad()
    this.offers.onDrawn = () => {
      const claimed = HBManager.getSelfHBCountByType(Kind.DIVINE)
      this.receivedNum.text = `${inYuan(claimed)}/${inYuan(HBManager.SZHBAllCount)}`
    }
  }
  override refresh(): void {
    this.offers.open(Kind.DIVINE)
  }
  override draw(): void {
    this.offers.draw()
  }
}

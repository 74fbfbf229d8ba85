import { UIBase } from '../../ui/panels/UIBase'
import { HBManager } from './HBManager'
import PieceOffers from './PieceOffers'
import { Kind } from './rules'
import { yuan } from './texts'

/** Divine pieces with the right number of stars. */
export default class ShenZhuangRecycleView extends UIBase {
  readonly receivedNum = this.label('receivedNum')
  readonly offers = this.part('offers', PieceOffers)

  override onLoad(): void {
    super.onLoad()
    this.offers.onDrawn = () => {
      const had = HBManager.getSelfHBCountByType(Kind.DIVINE)
      this.receivedNum.text = `${yuan(had)}/${yuan(HBManager.SZHBAllCount)}`
    }
  }
  override refresh(): void {
    this.offers.open(Kind.DIVINE)
  }
  override draw(): void {
    this.offers.draw()
  }
}

import type { Row } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import { BoxPanel } from '../../ui/panels/BoxPanel'
import { linesOf, totalGains } from './gains'

enum ViewType {
  Attr = 0,
  Skill = 1,
}
interface Params {
  viewType?: ViewType
  datas?: Row<'FashionCfg'>
}

/** A box with the attributes of everything in the wardrobe, or with the special effect of a fashion. */
export default class ClothespressDescPanel extends BoxPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly txtEmpty = this.child('txtEmpty')
  readonly attrs = this.part('attrs', AttrBaseComp)

  override refresh({ viewType = ViewType.Attr, datas }: Params = {}): void {
    const isTotal = viewType === ViewType.Attr
    const { fashionMap, titleList } = GameAPI.me
    const owned = { ...fashionMap, ...titleList }
    this.txtTitle.text = isTotal ? '总属性' : '特殊效果'
    this.txtEmpty.active = isTotal && !Object.keys(owned).length
    this.attrs.show(isTotal ? totalGains() : linesOf([datas?.skillAttr, datas?.skillAttrPars]))
  }
}

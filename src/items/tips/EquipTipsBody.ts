import { Lang } from '../../config/Lang'
import { Label } from '../../engine/page/Label'
import { Row, widget } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import ItemCell from '../cells/ItemCell'
import { ItemIndex } from '../things/ItemConst'
import { getItemColor } from '../things/names'
import { getItemInfoByRealId } from '../things/queries'
import { getEquipConfigById, getItemName } from '../things/rows'
import type { ShownItem } from '../things/stock'
import { equipText, jobText, mainAttributes, requirement } from './tipsText'

class Attribute extends Row<string> {
  show(text: string): void {
    widget(this.node, Label).text = text
  }
}

/** Containers in which a piece is worn as one sees it. */
const worn = [
  ...[ItemIndex.equip, ItemIndex.equipNormal, ItemIndex.xingzuoEquip, ItemIndex.tiangangEquip],
  ...[ItemIndex.shenshou, ItemIndex.shenzhuang, ItemIndex.xiongshou, ItemIndex.equipLieMing],
]

/** One piece of equipment, from its name to where it comes from. */
export default class EquipTipsBody2 extends UIBase {
  static override readonly className: string = 'EquipTipsBody2'

  readonly itemNode = this.part('itemNode', ItemCell)
  readonly txtName = this.label('txtName')
  readonly txtType = this.label('txtType')
  readonly txtJob = this.label('txtJob')
  readonly lbLv = this.label('lbLv')
  readonly txtLv = this.label('txtLv')
  readonly imgStatus = this.child('imgStatus')
  readonly baseAttNode = this.list('scrollView/baseAttNode', Attribute)
  readonly txt_content = this.rich('scrollView/txt_content')
  readonly scrollView = this.scroll('scrollView')

  override updateByDataSource(): void {
    const item = this.dataSource as ShownItem | null
    const row = item && getEquipConfigById(item.id)
    if (!item || !row) return
    for (let quality = 0; quality < 8; quality++) this.mark(`q${quality}`, quality === row.quality)
    this.itemNode.init(item, { showCount: false, isAuto: false, showBinded: false, doubleAble: false })
    this.txtName.text = getItemName(item.id)
    this.txtName.color = getItemColor(item.id)
    this.txtType.text = row.type_str ?? Lang.item_types[row.typeMain] ?? ''
    const job = jobText(row)
    this.txtJob.text = job.value
    this.txtJob.color = job.color
    const { label, value, color } = requirement(row)
    this.lbLv.text = label
    this.txtLv.text = value
    this.txtLv.color = color
    this.imgStatus.active = this.#isWorn(item)
    this.baseAttNode.data = mainAttributes(row)
    this.txt_content.text = equipText(item, row)
    this.scrollView.scrollToTop()
  }

  /** By the player; a piece of somebody else isn't told to be. */
  #isWorn({ realId, currentIndexX = -1 }: ShownItem): boolean {
    return (
      !!realId && worn.includes(currentIndexX) && getItemInfoByRealId(realId, currentIndexX) !== undefined
    )
  }
}

import type { Row as RowOf } from '../../config/tables'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import { PreviewCell } from './PreviewCell'
import { PreviewPage } from './tables'

class SetRow extends Row<RowOf<'VereDiYuGaoCfg'>> {
  readonly txt_name = this.label('txt_name')
  readonly txtLevel = this.label('txtLevel')
  readonly items = this.list('ScrollVComp', PreviewCell)

  show({ name, level = 1, item }: RowOf<'VereDiYuGaoCfg'>): void {
    this.txt_name.text = name
    this.txtLevel.text = `${level}级`
    this.items.data = item
    this.items.scrollTo(0)
  }
}

/** The page of the preview that shows the sets of gear. */
export default class VereDiEquipView extends UIBase {
  readonly sets = this.list('list', SetRow)

  override draw(): void {
    this.sets.data = rows('VereDiYuGaoCfg').filter(({ tab }) => tab === PreviewPage.GEAR)
  }
}

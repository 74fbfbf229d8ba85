import { COLOR_CONST } from '../../config/enums'
import type { Row as RowOf } from '../../config/tables'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import { PreviewPage } from './tables'

class ActivityRow extends Row<RowOf<'VereDiYuGaoCfg'>> {
  readonly txtName = this.label('txtName')
  readonly txtDesc = this.label('txtDesc')
  readonly txtLevel = this.label('txtLevel')

  show({ name, desc = '', level = 1 }: RowOf<'VereDiYuGaoCfg'>): void {
    const isOpen = GameAPI.me.level >= level
    this.txtName.text = name
    this.txtDesc.text = desc
    this.txtLevel.text = isOpen ? '已开启' : `${level}级开启`
    this.txtLevel.color = isOpen ? COLOR_CONST.GREEN : COLOR_CONST.GRAY
  }
}

/** The page of the preview that lists the activities with the levels that open them. */
export default class VereDiMethodView extends UIBase {
  readonly activities = this.list('list', ActivityRow)

  override draw(): void {
    this.activities.data = rows('VereDiYuGaoCfg').filter(({ tab }) => tab === PreviewPage.ACTIVITIES)
  }
}

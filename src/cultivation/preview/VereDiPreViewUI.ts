import './tables'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { UIBase } from '../../ui/panels/UIBase'
import { DressUIComp } from '../../world/figures/DressUIComp'
import { PreviewCell } from './PreviewCell'

const skip = (tab: number) => () => EventUtils.instance.emit(EventType.SKIP_VEREDI_VIEW, tab)

/** The enemies to come, and what one wins. */
export default class VereDiPreView extends UIBase {
  readonly txtName = this.label('txtName')
  readonly model = this.part('model', DressUIComp)
  readonly items = this.list('items', PreviewCell)
  readonly btnBoss = this.button('btnBoss', skip(1))
  readonly btnEquip = this.button('btnEquip', skip(2))
  readonly btnMethod = this.button('btnMethod', skip(3))

  override draw(): void {
    const row = rows('VereDiYuGaoCfg').find(({ tab }) => tab === 0)
    this.txtName.text = row?.name ?? ''
    this.items.data = row?.item ?? []
    if (!row?.modeId) return
    this.model.changeRes(row.modeId)
    this.model.play()
  }
}

import './tables'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { UIBase } from '../../ui/panels/UIBase'
import { DressUIComp } from '../../world/figures/DressUIComp'
import { PreviewCell } from './PreviewCell'

const openTab = (tab: number) => () => EventUtils.instance.emit(EventType.SKIP_VEREDI_VIEW, tab)

/** The first page of the preview: a boss and its rewards. */
export default class VereDiPreView extends UIBase {
  readonly txtName = this.label('txtName')
  readonly model = this.part('model', DressUIComp)
  readonly items = this.list('items', PreviewCell)
  readonly btnBoss = this.button('btnBoss', openTab(1))
  readonly btnEquip = this.button('btnEquip', openTab(2))
  readonly btnMethod = this.button('btnMethod', openTab(3))

  override draw(): void {
    const row = rows('VereDiYuGaoCfg').find(({ tab }) => tab === 0)
    this.txtName.text = row?.name ?? ''
    this.items.data = row?.item ?? []
    if (!row?.modeId) return
    this.model.changeRes(row.modeId)
    this.model.play()
  }
}

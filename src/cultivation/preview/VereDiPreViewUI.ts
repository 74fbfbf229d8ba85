import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { UIBase } from '../../ui/panels/UIBase'
import { DressUIComp } from '../../world/figures/DressUIComp'
import { PreviewCell } from './PreviewCell'
import { PreviewPage } from './tables'

const openTab = (tab: PreviewPage) => () => EventUtils.instance.emit(EventType.SKIP_VEREDI_VIEW, tab)

/** The first page of the preview: a boss and its rewards. */
export default class VereDiPreView extends UIBase {
  readonly txtName = this.label('txtName')
  readonly model = this.part('model', DressUIComp)
  readonly items = this.list('items', PreviewCell)
  readonly btnBoss = this.button('btnBoss', openTab(PreviewPage.BOSSES))
  readonly btnEquip = this.button('btnEquip', openTab(PreviewPage.GEAR))
  readonly btnMethod = this.button('btnMethod', openTab(PreviewPage.ACTIVITIES))

  override draw(): void {
    const row = rows('VereDiYuGaoCfg').find(({ tab }) => tab === PreviewPage.FIRST)
    this.txtName.text = row?.name ?? ''
    this.items.data = row?.item ?? []
    if (!row?.modeId) return
    this.model.changeRes(row.modeId)
    this.model.play()
  }
}

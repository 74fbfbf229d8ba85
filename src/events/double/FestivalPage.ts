import ActivityHead from '../../activities/pages/ActivityHead'
import type { PageParams } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { DataManager } from '../../config/DataManager'
import { UIBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import './festival.css'

/** A page with the title of the festival. It needs no state from the server. */
export abstract class FestivalPage extends UIBase {
  readonly head = this.part('head', ActivityHead)
  readonly specialTitle = this.part('specialTitle', EffectUIComp)
  data: PageParams['data']

  override refresh(params?: PageParams | null): void {
    this.data = params?.data ?? this.data
    super.refresh()
  }
  override draw(): void {
    this.specialTitle.play(Number(DataManager.getData('SDConstCfg', 'titleId')?.value ?? 0))
    if (!this.data) return
    this.head.show(this.data)
    this.head.countDown(ActiveManager.instance.getLeftTime(this.data))
  }
}

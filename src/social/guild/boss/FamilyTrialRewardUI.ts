import { DataManager } from '../../../config/DataManager'
import { widget } from '../../../engine/page/View'
import ItemCell from '../../../items/cells/ItemCell'
import { UIPanel } from '../../../ui/panels/UIPanel'
import { ListComp } from '../../../ui/widgets/ListComp'

/** The rewards of the guild trial at a level of the server. */
export default class FamilyTrialReward extends UIPanel {
  readonly listComp = this.part('listComp', ListComp<string>)

  override onLoad(): void {
    super.onLoad()
    this.listComp.renderCallback = (cell, _index, id) =>
      widget(cell, ItemCell).init({ id }, { showBinded: false })
  }
  override refresh({ serverlv }: { serverlv?: string | number } = {}): void {
    // servers above the last row use its rewards
    const row =
      DataManager.getData('BosstestCfg', String(serverlv || 1)) ?? DataManager.getDatas('BosstestCfg')?.at(-1)
    this.listComp.setData(row?.reward ?? [])
  }
}

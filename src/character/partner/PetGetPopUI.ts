import { DataManager } from '../../config/DataManager'
import LookStage from '../../cultivation/growth/LookStage'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The window that shows a player his first partner. */
export default class PetGetPop extends UIPanel {
  readonly stage = this.part('stage', LookStage)
  readonly btn_ok = this.button('btn_ok', () => this.closeSelf())

  override draw(): void {
    const first = DataManager.getData('HuoBanLevelCfg', 1)
    if (first) this.stage.show({ name: first.name, beast: first.bigResId })
  }
}

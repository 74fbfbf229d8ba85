import { DataManager } from '../../config/DataManager'
import { TimeManager } from '../../core/TimeManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import type { FireStageRow } from './tables'

/** Seconds until the notice closes itself. */
const SHOWN_SECONDS = 4

/** The notice that the bonfire has grown. */
export default class FirePopPanel extends UIPanel {
  static override readonly className: string = 'FirePopPanel'

  readonly txt_name = this.label('txt_name')
  readonly txt_word = this.label('txt_word')
  #timer = 0

  override onLoad(): void {
    super.onLoad()
    this.own(() => TimeManager.clearTimer(this.#timer))
  }
  override refresh(stage?: FireStageRow): void {
    if (!stage) return
    this.txt_name.text = `火势升为「${stage.name}」`
    this.txt_word.text = DataManager.getData('FireWordCfg', stage.id)?.word ?? ''
    TimeManager.clearTimer(this.#timer)
    this.#timer = TimeManager.doOnce(() => this.closeSelf(), SHOWN_SECONDS)
  }
}

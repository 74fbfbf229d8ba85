import { EventType } from '../../../core/EventType'
import { EventUtils } from '../../../core/EventUtils'
import { UIPanel } from '../../../ui/panels/UIPanel'
import { MainUIRock } from '../MainUIRock'

/** The main screen of the phone. Its pieces stand in its prefab and never call each other. */
export default class MainMobile extends UIPanel {
  static instance: MainMobile | null = null

  readonly ground = this.part('MainUIRock', MainUIRock)

  override onLoad(): void {
    super.onLoad()
    MainMobile.instance = this
  }
  override start(): void {
    super.start()
    EventUtils.instance.emit(EventType.CLIENT_INIT_OVER)
  }
  override onDestroy(): void {
    if (MainMobile.instance === this) MainMobile.instance = null
  }

  /** This layout has no message log. */
  addMessageLog(_text: string): void {}
}

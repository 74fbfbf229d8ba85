import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { hasWindow } from '../../ui/panels/windows'
import { MapManager } from '../../world/map/MapManager'

/** Where one is, and the windows that stand in no box of features. */
export default class MainRightTop2 extends UIBase {
  static override readonly className: string = 'MainRightTop'

  readonly mapPos = this.label('mapPos')
  readonly mapAreaStatus = this.label('mapAreaStatus')

  override onLoad(): void {
    super.onLoad()
    const windows = { btnMap: PANEL_ID.MapPanel, btnSet: PANEL_ID.SettingsPanel }
    for (const [name, panel] of Object.entries(windows))
      this.button(name, () => UIManager.instance?.showOrHidePanel(panel)).node.active = hasWindow(panel)
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAP_ENTER, () => this.#showPlace())
    events.addEvent(EventType.CRITTER_POS_CHANGE, id => id === GameAPI.selfId && this.#showPlace())
    events.addEvent(EventType.AREA_CHANGE, this.#showArea, this)
    this.#showPlace()
    this.#showArea(!MapManager.getInstance().areaIsSafe)
  }

  #showPlace(): void {
    const { x, y } = GameAPI.self?.getLogicPos() ?? { x: 0, y: 0 }
    this.mapPos.text = `${DataManager.getData('MapCfg', GameAPI.curMapId)?.name ?? ''}(${x},${y})`
  }
  #showArea(isDangerous: boolean): void {
    this.mapAreaStatus.text = isDangerous ? '危险' : '安全'
    this.mapAreaStatus.color = isDangerous ? COLOR_CONST.RED : COLOR_CONST.GREEN
  }
}

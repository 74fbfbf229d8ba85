import { ATT } from '../../../config/ATT'
import { DataManager } from '../../../config/DataManager'
import { COLOR_CONST } from '../../../config/enums'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { GameAPI } from '../../../core/GameAPI'
import { UIBase } from '../../../ui/panels/UIBase'
import { MapManager } from '../../../world/map/MapManager'

/** The phone's upper right corner: the small map, and the name and safety of the place. */
export default class MainRightTop extends UIBase {
  static override readonly className: string = 'MainRightTop'

  readonly txt_name = this.label('txt_name')
  readonly txt_area = this.label('txt_area')
  readonly txt_pos = this.label('txt_pos')

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.MAP_ENTER, () => this.onMapEnter())
    events.addEvent(EventType.AREA_CHANGE, this.#showArea, this)
    events.addEvent(EventType.CRITTER_POS_CHANGE, id => id === GameAPI.selfId && this.#showPlace())
    this.onMapEnter()
  }

  onMapEnter(): void {
    this.txt_name.text = DataManager.getData('MapCfg', GameAPI.curMapId)?.name ?? ''
    this.#showArea(!MapManager.getInstance().areaIsSafe)
    this.#showPlace()
  }

  #showPlace(): void {
    const [x = 0, y = 0] = [ATT.net_x, ATT.net_y].map(att => GameAPI.getPlayerValue(att))
    this.txt_pos.text = `${x},${y}`
  }
  #showArea(isDangerous: boolean): void {
    this.txt_area.text = isDangerous ? '危险区域' : '安全区域'
    this.txt_area.color = isDangerous ? COLOR_CONST.RED : COLOR_CONST.GREEN
  }
}

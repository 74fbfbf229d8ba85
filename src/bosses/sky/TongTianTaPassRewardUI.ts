import { ProtoId } from '../../../protocol/ids'
import { RewardCell } from '../../activities/pages/RewardRow'
import { SelfControl } from '../../combat/auto/SelfControl'
import { TimeDisplay } from '../../core/DateUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { MapManager } from '../../world/map/MapManager'
import { clearedLayers, climb, getTTTMaxLevelCfg, landMissingFor, layerRow } from './sky'

/** Ms until the next layer begins by itself. */
const NEXT_LAYER_MS = 10_000

/** The window after a cleared layer: its reward, and the next layer, which begins by itself after a while. */
export default class TongTianTaPassAwardView extends UIPanel {
  static override readonly className: string = 'TongTianTaPassAwardView'

  readonly txtLayer = this.label('txtLayer')
  readonly rewards = this.list('rewards', RewardCell)
  readonly time = this.child('time')
  readonly txtTime = this.part('time/txtTime', TimerComp)
  readonly txtLand = this.label('txtLand')
  readonly btnNext = this.button('btnNext', () => this.#climb())
  readonly btnExit = this.button('btnExit', () => {
    MapManager.getInstance().leaveMap(GameAPI.curMapId)
    this.closeSelf()
  })
  layer = 0

  override onLoad(): void {
    super.onLoad()
    this.txtTime.init({
      text: '{0}秒后进入下一层',
      display: TimeDisplay.Display_9,
      onEnd: () => {
        if (this.#hasNext) this.#climb()
      },
    })
    this.txtTime.countDown(NEXT_LAYER_MS)
    // a player who leaves the map in another way isn't sent to the next layer
    EventProxy.create(this.node).addEvent(EventType.MAP_WILL_CHANGE, () => this.closeSelf())
  }

  override draw(): void {
    this.layer = clearedLayers()
    this.txtLayer.text = this.layer
    this.rewards.data = layerRow(this.layer)?.reward ?? []
    const land = landMissingFor(this.layer + 1)
    this.btnNext.node.active = this.time.active = this.#hasNext
    this.txtLand.node.active = land !== undefined
    this.txtLand.text = `请前往第${land}大陆挑战下一层`
  }

  get #hasNext(): boolean {
    return this.layer < getTTTMaxLevelCfg() && landMissingFor(this.layer + 1) === undefined
  }
  #climb(): void {
    climb.fightsOn = GameAPI.me.isAutoFighting
    SelfControl.getInstance().stopMoveAndFight()
    this.closeSelf()
    NetAPI.sendMsg(ProtoId.C_187, { layer: this.layer + 1 })
  }
}

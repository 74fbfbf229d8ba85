import { COLOR_CONST } from '../../config/enums'
import { TimeDisplay } from '../../core/DateUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { PfManger } from '../../platform/channel/PfManger'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { TrackPanel } from '../track/TrackPanel'
import { clearedLayers, climb, getTTTMaxLevelCfg, layerRow, ownAttack, towerState } from './sky'

/** Ms for a fight, if the server hasn't sent its end. */
const FIGHT_MS = 90_000
const { RED, GREEN } = COLOR_CONST

/** The panel on a layer of the sky tower: its number, the advised attack, and the time left. */
export default class TongTianTaFollow extends TrackPanel {
  static override readonly className: string = 'TongTianTaFollow'

  readonly txt_layer = this.label('txt_layer')
  readonly attack = this.child('attack')
  readonly txt_attack = this.label('attack/txt_attack')
  readonly txt_time = this.part('txt_time', TimerComp)
  readonly btn_go = this.button('btn_go', () => this.fight())

  override refresh(params?: unknown): void {
    super.refresh(params)
    const layer = Math.min(clearedLayers() + 1, getTTTMaxLevelCfg())
    const advised = layerRow(layer)?.vereDiAttack ?? 0
    this.title.text = '通天塔'
    this.txt_layer.text = `${layer}层`
    // this edition advises no attack
    this.attack.active = !PfManger.isDrovan
    this.txt_attack.text = advised
    this.txt_attack.color = ownAttack() < advised ? RED : GREEN
    this.txt_time.init({ display: TimeDisplay.Display_10 })
    const left = (towerState()?.until ?? 0) - ServerTimeUtils.getSvrTime()
    this.txt_time.countDown(left > 0 ? left : FIGHT_MS)
    if (climb.fightsOn) this.fight()
    climb.fightsOn = false
  }

  /** Leaves without a question: the player can try the layer again. */
  protected override exit(): void {
    this.leave()
  }
}

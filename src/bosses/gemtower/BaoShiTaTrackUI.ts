import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { TrackPanel } from '../track/TrackPanel'
import { GEM_TOWER, showFreeRolls, towerAttributes } from './dice'

/** The floor with the wheel, and the top floor. */
const [WHEEL, TOP] = [50, 100]

/** The panel on a floor of the gem tower: its number, the time left, and the free rolls. */
export default class BaoShiTaTrack extends TrackPanel {
  static override readonly className: string = 'BaoShiTaTrack'

  protected override readonly asks = [ProtoId.C_165]
  readonly txt_floor = this.label('txt_floor')
  readonly txt_time = this.part('txt_time', TimerComp)
  readonly txt_count = this.label('txt_count')
  /** Opens the dice again after the player has closed them. */
  readonly btn_dice = this.button('btn_dice', () =>
    UIManager.instance?.showPanel(PANEL_ID.BaoShiTaShaiZiPanel),
  )
  readonly btn_wheel = this.button('btn_wheel', () =>
    UIManager.instance?.showOrHidePanel(PANEL_ID.BaoShiTaZhuanPanPanel),
  )

  override onLoad(): void {
    super.onLoad()
    this.title.text = '宝石塔'
    this.showPicture(GEM_TOWER)
    this.follow(ProtoId.S_165, ({ left, floor }) => this.#show(floor, left))
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (towerAttributes.some(att => att in changes)) showFreeRolls(this.txt_count)
    })
  }
  override draw(): void {
    showFreeRolls(this.txt_count)
    super.draw()
  }

  #show(floor: number, left: number): void {
    this.txt_floor.text = `第${floor}层`
    this.btn_dice.node.active = floor !== TOP
    this.btn_wheel.node.active = floor === WHEEL
    if (floor === TOP) UIManager.instance?.closePanel(PANEL_ID.BaoShiTaShaiZiPanel)
    else UIManager.instance?.showPanel(PANEL_ID.BaoShiTaShaiZiPanel)
    if (left > 0) this.txt_time.countDown(left)
  }
  override onDestroy(): void {
    super.onDestroy()
    UIManager.instance?.closePanel(PANEL_ID.BaoShiTaShaiZiPanel)
  }
}

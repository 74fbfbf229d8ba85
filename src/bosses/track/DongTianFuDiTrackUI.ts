import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { SelfControl } from '../../combat/auto/SelfControl'
import { Lang } from '../../config/Lang'
import { GameAPI } from '../../core/GameAPI'
import { ITEM_ID } from '../../items/things/ItemConst'
import { PopManager } from '../../ui/questions/PopManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { MOVE_TYPE } from '../../world/figures/CritterConst'
import { CritterUtils } from '../../world/figures/CritterUtils'
import { MapLayer } from '../../world/map/MapLayer'
import { TrackPanel } from './TrackPanel'

/** The ids by which the server reports the coins that the player has gained. */
const COINS = ['e_AddBindMoney', 'e_AddBindMoney_f']

/**
 * The panel of the blessed land (洞天福地): the player's gains, and the way to the nearest spring, which multiplies them.
 */
export default class DongTimeFuDiTrack extends TrackPanel {
  static override readonly className: string = 'DongTimeFuDiTrack'

  protected override readonly asks = [ProtoId.C_122, ProtoId.C_123]
  readonly time = this.part('time', TimerComp)
  /** By how much the player's spring multiplies his gains. */
  readonly txt_lv = this.label('txt_lv')
  readonly txt_money = this.label('txt_money')
  readonly txt_stone = this.label('txt_stone')
  /** Opens the rules, which call the springs strongholds (据点). */
  readonly btn_help = this.button('btn_help', () => PopManager.openRule(Lang.active_jiqingzhandian))
  readonly btn_go = this.button('btn_go', () => this.#goToNearest())
  #springs: Message<'FirePointResp'>['list'] = []
  #money = 0
  #stone = 0

  override onLoad(): void {
    super.onLoad()
    this.title.text = '洞天福地'
    this.time.init({ endText: '00:00:00' })
    this.follow(ProtoId.S_122, ({ list }) => this.#showSprings(list))
    this.follow(ProtoId.S_123, state => this.#show(state))
  }

  #showSprings(springs: Message<'FirePointResp'>['list']): void {
    if (!springs.length) return
    for (const { x, y, effect } of this.#springs) MapLayer.instance?.remMapEffect(x, y, Number(effect))
    this.#springs = springs
    for (const { x, y, effect } of springs) MapLayer.instance?.addMapEffect(x, y, Number(effect))
  }

  #goToNearest(): void {
    const { self } = GameAPI
    const distanceTo = (spring: Message<'Spring'>) =>
      self ? CritterUtils.stepsBetween(self.getLogicPos(), spring) : 0
    const [nearest] = [...this.#springs].sort((a, b) => distanceTo(a) - distanceTo(b))
    if (nearest) SelfControl.startAutoMoveToMap(GameAPI.curMapId, nearest.x, nearest.y, MOVE_TYPE.move_to_pos)
  }

  #show({ time, list, lv: factor }: Message<'FirePanelResp'>): void {
    if (Number(time) > 0) this.time.countDown(Number(time))
    for (const { id, count } of list)
      if (COINS.includes(id)) this.#money = count
      else if (id === ITEM_ID.HDSS_ID) this.#stone = count
    if (list.length) {
      this.txt_money.text = this.#money
      this.txt_stone.text = this.#stone
    }
    if (factor) this.txt_lv.text = factor
  }
}

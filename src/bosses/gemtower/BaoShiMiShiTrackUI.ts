import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { SelfControl } from '../../combat/auto/SelfControl'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { MOVE_TYPE } from '../../world/figures/CritterConst'
import type { MonsterRow } from '../../world/tables'
import { TrackPanel } from '../track/TrackPanel'
import { GEM_ROOMS } from './dice'

/** The panel in a gem room: the state of its keeper, and who owns the kill. */
export default class BaoShiMiShiTrack extends TrackPanel {
  static override readonly className: string = 'BaoShiMiShiTrack'

  protected override readonly asks = [ProtoId.C_180]
  readonly txt_hp = this.label('txt_hp')
  readonly txt_live_time = this.label('txt_live_time')
  readonly timer = this.part('txt_live_time', TimerComp)
  readonly txt_own = this.label('txt_own')
  readonly btn_att = this.button('btn_att', () => this.#attack())
  #keeper: MonsterRow | undefined

  override onLoad(): void {
    super.onLoad()
    this.title.text = '宝石密室'
    this.showPicture(GEM_ROOMS)
    this.follow(ProtoId.S_180, state => this.#show(state))
  }

  #show({ monsterId, curHp, reliveTime, guiShu }: Message<'GemBackRoomTrackResponse'>): void {
    this.#keeper = DataManager.getData('MonsterCfg', monsterId)
    if (!this.#keeper) return
    this.txt_own.text = guiShu ? GameUtils.getRealName(guiShu) : '无'
    if (reliveTime) {
      this.txt_hp.text = '已死亡'
      this.txt_live_time.color = COLOR_CONST.RED
      this.timer.countDown(reliveTime * 1000)
      return
    }
    const percent = Math.ceil((curHp / this.#keeper.maxHp) * 100)
    this.txt_hp.text = `${Math.min(100, Math.max(0, percent))}%`
    this.timer.stop()
    this.txt_live_time.color = COLOR_CONST.GREEN
    this.txt_live_time.text = '已刷新'
  }

  #attack(): void {
    const [at] = this.#keeper?.referPoints ?? []
    if (!at) return
    const [x, y] = at.map(Number) as [number, number]
    SelfControl.startAutoMoveToMap(GameAPI.curMapId, x, y, MOVE_TYPE.move_to_pos, { cmd: 'autofight' })
  }
}

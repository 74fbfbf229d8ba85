import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { callTo } from '../../combat/auto/roaming'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { huntAt, TrackPanel } from './TrackPanel'

const EVENT = 'hd0010'
/** Its button, and that of its second round. */
const BUTTONS = [EVENT, 'hd0011']
/** His row of `MonsterCfg`. */
const KING = '195201'
const OVER = '00:00:00'
/** How the king is. */
const [BEATEN, PRESENT, AWAITED] = [0, 1, 2]
const { YELLOW, GREEN, RED } = COLOR_CONST

/** Thieves with gold in their pockets, and their king, who comes to avenge them. */
export default class HuangjinshuTrack extends TrackPanel {
  static override readonly className: string = 'HuangjinshuTrack'

  protected override readonly asks = [ProtoId.C_116]
  readonly icon = this.sprite('head/icon')
  readonly time = this.part('time', TimerComp)
  readonly txt_time = this.label('time')
  readonly txt_count = this.label('txt_count')
  readonly txt_king = this.label('txt_king')
  readonly txt_state = this.label('txt_state')
  readonly btn_attack = this.button('btn_attack', () => this.bossId && huntAt(KING))
  readonly beaten = this.child('beaten')
  /** The king, once he was seen. */
  bossId = ''

  override onLoad(): void {
    super.onLoad()
    this.title.text = '黄金神树'
    const [title] = ActiveConfigManager.getActiveTitleUrl(EVENT) ?? []
    if (title) this.loadRemoteImg(title, this.icon)
    this.time.init({ endText: OVER })
    // the end of the event comes with its result, whatever that is
    const events = EventProxy.create(this.node)
    const hear = (_result: number, state?: Message<'DaobaozeiResp'>) => state && this.#show(state)
    events.addEvent(ProtoId.S_116, hear)
    events.addEvent(ProtoId.S_111, hear)
  }

  #show({ time, count, type, status, bossId }: Message<'DaobaozeiResp'>): void {
    const left = Number(time)
    if (left > 0) this.time.countDown(left)
    else {
      this.time.stop()
      this.txt_time.text = OVER
    }
    this.txt_count.text = `${count}/${type}`
    this.txt_count.color = count > 0 ? YELLOW : RED
    if (status === BEATEN && time !== '' && !(left > 0))
      for (const id of BUTTONS) ActiveManager.instance.hideActive(id)

    this.btn_attack.node.active = status === PRESENT
    this.beaten.active = status !== PRESENT && status !== AWAITED
    if (status === PRESENT) this.bossId = bossId
    // nobody else is left to look for
    const [lair] = (status === PRESENT && DataManager.getData('MonsterCfg', KING)?.referPoints) || []
    callTo(lair ? { x: lair[0], y: lair[1] } : null)
    const [king, state, color] =
      status === AWAITED
        ? ['1', '(未出现)', RED]
        : status === PRESENT
          ? ['1/1', '(已出现)', GREEN]
          : ['0/1', '(已击败)', RED]
    this.txt_king.text = king
    this.txt_king.color = YELLOW
    this.txt_state.text = state
    this.txt_state.color = color
  }
}

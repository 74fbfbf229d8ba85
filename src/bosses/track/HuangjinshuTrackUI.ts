import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { setNextWave } from '../../combat/auto/roaming'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { huntAt, TrackPanel } from './TrackPanel'

/** The activity of the golden tree. */
const EVENT = 'hd0010'
/** The activities whose buttons disappear at the end; no table has the second one so far. */
const ENDED_ACTIVITIES = [EVENT, 'hd0011']
/** The row of the king of thieves in `MonsterCfg`. */
const KING = '195201'
const OVER = '00:00:00'
/** The states of the king. */
const [BEATEN, PRESENT, AWAITED] = [0, 1, 2]
const { YELLOW, GREEN, RED } = COLOR_CONST

/** The count, the state and the colour of the state that the panel shows for the king. */
function textsOfKing(status: number): [count: string, state: string, color: string] {
  if (status === AWAITED) return ['1', '(未出现)', RED]
  return status === PRESENT ? ['1/1', '(已出现)', GREEN] : ['0/1', '(已击败)', RED]
}

/**
 * The panel of the golden tree (黄金神树): the thieves who are left, and the state of their king, who appears after them.
 */
export default class HuangjinshuTrack extends TrackPanel {
  static override readonly className: string = 'HuangjinshuTrack'

  protected override readonly asks = [ProtoId.C_116]
  readonly time = this.part('time', TimerComp)
  readonly txt_time = this.label('time')
  readonly txt_count = this.label('txt_count')
  readonly txt_king = this.label('txt_king')
  readonly txt_state = this.label('txt_state')
  readonly btn_attack = this.button('btn_attack', () => this.bossId && huntAt(KING))
  readonly beaten = this.child('beaten')
  /** The id of the king, once he has appeared. */
  bossId = ''

  override onLoad(): void {
    super.onLoad()
    this.title.text = '黄金神树'
    this.showPicture(EVENT)
    this.time.init({ endText: OVER })
    // the state counts even if the reply reports an error
    const events = EventProxy.create(this.node)
    const handle = (_result: number, state?: Message<'DaobaozeiResp'>) => state && this.#show(state)
    events.addEvent(ProtoId.S_116, handle)
    events.addEvent(ProtoId.S_111, handle)
  }

  #show({ time, count, type: total, status, bossId }: Message<'DaobaozeiResp'>): void {
    const left = Number(time)
    if (left > 0) this.time.countDown(left)
    else {
      this.time.stop()
      this.txt_time.text = OVER
    }
    this.txt_count.text = `${count}/${total}`
    this.txt_count.color = count > 0 ? YELLOW : RED
    // the time is empty in replies to players who aren't on the map
    const isOver = status === BEATEN && time !== '' && left <= 0
    if (isOver) for (const id of ENDED_ACTIVITIES) ActiveManager.instance.hideActive(id)

    this.btn_attack.node.active = status === PRESENT
    this.beaten.active = status === BEATEN
    if (status === PRESENT) this.bossId = bossId
    // while the king is there, the automatic fight goes to him
    const [lair] = (status === PRESENT && DataManager.getData('MonsterCfg', KING)?.referPoints) || []
    setNextWave(lair ? { x: lair[0], y: lair[1] } : null)
    const [king, state, color] = textsOfKing(status)
    this.txt_king.text = king
    this.txt_king.color = YELLOW
    this.txt_state.text = state
    this.txt_state.color = color
  }
}

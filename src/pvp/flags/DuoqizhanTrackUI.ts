import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { TrackPanel } from '../../bosses/track/TrackPanel'
import { ATT } from '../../config/ATT'
import { format, Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { mark } from '../../engine/page/PageSkin'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import type { CollectRow } from '../../world/tables'
import { Gates } from '../Gates'
import { marchToFlag } from '../march'
import { hideCapture, showCapture } from './captures'

interface Place {
  place: number
  name: string
  score: number
}
class PlaceRow extends Row<Place> {
  readonly txt_rank = this.label('txt_rank')
  readonly txt_name = this.label('txt_name')
  readonly txt_score = this.label('txt_score')

  show({ place, name, score }: Place): void {
    this.txt_rank.text = place
    this.txt_name.text = name
    this.txt_score.text = score
  }
}

/** The tabs of the window with the prizes. */
const [RANKING, GOALS] = [0, 1]
/** The colours of the player's points, if they are enough for the next prize or not. */
const [REACHED, MISSED] = ['#64ea1a', '#ff0202']

/** The panel in the war for the flags: the ranking of the guilds, and the player's own points. */
export default class DuoqizhanTrack extends TrackPanel {
  static override readonly className: string = 'DuoqizhanTrack'

  protected override readonly asks = [ProtoId.C_134]
  readonly timer = this.part('txt_time', TimerComp)
  readonly txt_info = this.rich('txt_info')
  readonly rows = this.list('rows', PlaceRow)
  readonly btn_go = this.button('btn_go', () => this.#gates.pass(() => this.#goToFlag()))
  readonly btn_rank = this.button('btn_rank', () => this.#openPrizes(RANKING))
  readonly btn_reward = this.button('btn_reward', () => this.#openPrizes(GOALS))
  readonly #gates = new Gates(this, '{0}后夺旗战活动开始！')

  override onLoad(): void {
    super.onLoad()
    this.title.text = '夺旗战'
    this.timer.init({ endText: '00:00:00' })
    this.follow(ProtoId.S_134, state => this.#show(state))
    this.follow(ProtoId.S_133, showCapture)
    EventProxy.create(this.node).addEvent(EventType.CRITTER_DEAD, id => {
      if (id === GameAPI.selfId) hideCapture()
    })
    this.own(hideCapture)
  }

  /** Goes to the nearest flag that the player's guild doesn't hold. */
  #goToFlag(): void {
    this.request(ProtoId.C_137, null, ({ list }) => {
      const guild = String(GameAPI.getPlayerValue(ATT.net_guild_id) ?? '')
      const ours = list.filter(({ owner }) => owner === guild).map(({ id }) => id)
      const { logicX = 0, logicY = 0 } = GameAPI.self ?? {}
      const distanceTo = ({ mapPoints }: CollectRow) => {
        const [x, y] = mapPoints?.[0] ?? [0, 0]
        return Math.hypot(x - logicX, y - logicY)
      }
      const flags = rows('CollectCfg').filter(
        ({ id, mapId }) => mapId === GameAPI.curMapId && !ours.includes(id),
      )
      const [nearest] = flags.sort((a, b) => distanceTo(a) - distanceTo(b))
      if (nearest) marchToFlag(nearest.id)
    })
  }
  #openPrizes(tab: number): void {
    UIManager.instance?.showPanel(PANEL_ID.DuoqizhanRewardPanel, tab)
  }

  /** Shows a state. `gear` has the points for the player's next prize, and `jifen` his own points. */
  #show({ time, canUseTime, gear, jifen, dataMsg }: Message<'DuoQiZhanMsgMap'>): void {
    if (time) this.timer.countDown(time)
    this.#gates.openIn(canUseTime)
    const isReached = gear > 0 && jifen >= gear
    this.btn_reward.node.active = gear > 0
    mark(this.btn_reward.node, 'news', isReached)
    this.txt_info.text = gear
      ? format(Lang.dqz_track_txt1, isReached ? REACHED : MISSED, jifen, gear)
      : Lang.dqz_track_txt2
    this.rows.data = [...dataMsg]
      .sort((a, b) => b.score - a.score)
      .map(({ name, score }, i) => ({ place: i + 1, name, score }))
  }
}

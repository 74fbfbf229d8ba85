import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { Lang } from '../../config/Lang'
import { DataAPI } from '../../core/DataAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { hideCapture, showCapture } from '../flags/captures'
import { marchToFlag } from '../march'
import { SiegeTrack } from './SiegeTrack'

/** The least ms between two drawings, since messages arrive more often. */
const PAUSE_MS = 1_000

/** The panel in the cross-server siege (跨服攻沙), with the owners of its two flags and the throne. */
export default class KuaFuGongshaTrack extends SiegeTrack {
  static override readonly className: string = 'KuaFuGongshaTrack'

  protected override activityId(): string {
    return 'hd006_3kuafu'
  }
  protected override readonly asks = [ProtoId.C_192]
  /** The names of the two flags and of the throne, and of the guilds that hold them. */
  readonly holders = [1, 2, 3].map(place => ({
    flag: this.label(`txt_familyFlag${place}`),
    guild: this.label(`txt_family${place}`),
  }))
  /** Lead to the flags. A guild that holds one revives there. */
  readonly btn_flags = [0, 1].map(i =>
    this.button(`btn_flag${i + 1}`, () => {
      const flag = this.#flags[i]?.id
      if (flag) this.gates.pass(() => marchToFlag(flag))
    }),
  )
  /** The two flags, and that of the throne. */
  #flags: readonly Message<'RealmFlag'>[] = []
  #drawnAt = 0
  /** The timer for the drawing after the pause. */
  #retry = 0

  override onLoad(): void {
    super.onLoad()
    this.follow(ProtoId.S_192, state => {
      // a message may contain only some values, so they are merged even if this one isn't drawn
      this.merge(state)
      const [first, second] = state.flagMsg
      const none = { id: '', ownerName: '' }
      this.#flags = [first ?? none, second ?? none, state.kingMsg ?? none]
      this.#drawSoon()
    })
    this.follow(ProtoId.S_133, showCapture)
    this.own(() => {
      TimeManager.clearTimer(this.#retry)
      hideCapture()
    })
  }

  /** Draws the state now, or once the pause is over. */
  #drawSoon(): void {
    TimeManager.clearTimer(this.#retry)
    const now = ServerTimeUtils.getSvrTime()
    if (now - this.#drawnAt < PAUSE_MS) {
      this.#retry = TimeManager.doOnce(() => this.#drawSoon(), PAUSE_MS / 1_000)
      return
    }
    this.#drawnAt = now
    this.drawState()
  }

  protected override drawState(): void {
    super.drawState()
    for (const [i, { id, ownerName }] of this.#flags.entries()) {
      const { flag, guild } = this.holders[i] ?? {}
      if (flag) flag.text = id && (DataAPI.getMonsterData(id)?.name ?? '')
      if (guild) guild.text = ownerName || Lang.kuafugongsha_no
    }
  }
}

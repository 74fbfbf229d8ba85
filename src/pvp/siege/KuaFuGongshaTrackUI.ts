import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { Lang } from '../../config/Lang'
import { DataAPI } from '../../core/DataAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { showCapture } from '../flags/captures'
import { marchTo } from '../march'
import { SiegeTrack } from './SiegeTrack'

/** Ms between two drawings: it is told more often. */
const PAUSE = 1_000

/** The siege between the servers, with its two flags and the throne. */
export default class KuaFuGongshaTrack extends SiegeTrack {
  static override readonly className: string = 'KuaFuGongshaTrack'

  protected override event(): string {
    return 'hd006_3kuafu'
  }
  protected override readonly asks = [ProtoId.C_192]
  readonly holders = [1, 2, 3].map(place => ({
    flag: this.label(`txt_familyFlag${place}`),
    guild: this.label(`txt_family${place}`),
  }))
  /** Where one's guild holds a flag, its fallen rise. */
  readonly btn_flags = [0, 1].map(i =>
    this.button(`btn_flag${i + 1}`, () => {
      const flag = this.#flags[i]?.id
      if (flag) this.gates.pass(() => marchTo(flag))
    }),
  )
  #flags: readonly Message<'RealmFlag'>[] = []
  #drawnAt = 0
  #retry = 0

  override onLoad(): void {
    super.onLoad()
    this.follow(ProtoId.S_192, state => {
      // what one of them alone brings must not be lost
      this.merge(state)
      const [first, second] = state.flagMsg
      const none = { id: '', ownerName: '' }
      this.#flags = [first ?? none, second ?? none, state.kingMsg ?? none]
      this.#check()
    })
    this.follow(ProtoId.S_133, showCapture)
    this.own(() => {
      TimeManager.clearTimer(this.#retry)
      showCapture()
    })
  }

  #check(): void {
    TimeManager.clearTimer(this.#retry)
    const now = ServerTimeUtils.getSvrTime()
    if (now - this.#drawnAt < PAUSE) {
      this.#retry = TimeManager.doOnce(() => this.#check(), PAUSE / 1_000)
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

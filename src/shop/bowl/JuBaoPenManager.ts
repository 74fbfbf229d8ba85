import type { JuBaoResponse } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import type { BowlRow } from '../tables'

/** The player's claims from the treasure bowl (聚宝盆) today, and the next one. */
export class JuBaoPenManager {
  static #instance: JuBaoPenManager | null = null
  static get instance(): JuBaoPenManager {
    return (JuBaoPenManager.#instance ??= new JuBaoPenManager())
  }
  static destroyInstance(): void {
    JuBaoPenManager.#instance = null
  }

  /** The server's last message about the bowl, and the client's time at which it arrived. */
  jubaoData: Pick<JuBaoResponse, 'count' | 'time'> | null = null
  getInfoTime = 0
  #isRed = false

  /** Starts again at a login, with the data from the login record. */
  begin(bowl: JuBaoResponse | null): void {
    this.#isRed = false
    this.setJubaoData(bowl)
  }
  setJubaoData(bowl: JuBaoResponse | null): void {
    this.jubaoData = bowl
    this.getInfoTime = ServerTimeUtils.clientTime
    EventUtils.instance.emit(EventType.REFRESH_JUBAOPEN_INFO)
  }

  isKnown(): boolean {
    return this.jubaoData !== null
  }
  get #rows(): readonly BowlRow[] {
    return DataManager.getDatas('JubaopenCfg') ?? []
  }
  get #count(): number {
    return this.jubaoData?.count ?? 0
  }
  /** Free claims a day. */
  get freeCount(): number {
    return Number(DataManager.getData('JubaopenConstCfg', 'receiveCount')?.value ?? 0)
  }

  /** The next claim; after the last one of the day that one. */
  get next(): BowlRow | undefined {
    return this.#rows[this.#count] ?? this.#rows.at(-1)
  }
  getCurId(): number {
    return this.next?.id ?? 0
  }
  getLeftCount(): number {
    return this.freeCount - this.#count
  }
  getLeftTime(): number {
    return (this.jubaoData?.time ?? 0) - (ServerTimeUtils.clientTime - this.getInfoTime)
  }
  getCanGetLevel(): number {
    return this.next?.level ?? 0
  }
  checkGetAll(): readonly [isAll: boolean, next?: BowlRow] {
    const next = this.#rows[this.#count]
    return next ? [false, next] : [true]
  }

  setRed(isDue: boolean): void {
    if (isDue === this.#isRed) return
    this.#isRed = isDue
    RedPointManager.getInstance().checkRedPointById(RedPointId.jubaopen)
  }
  getIsRed(): boolean {
    return this.#isRed
  }
}

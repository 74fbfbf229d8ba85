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

  /** The next claim. After the last one of the day it is still that last one; `checkGetAll` tells the difference. */
  get next(): BowlRow | undefined {
    return this.#rows[this.#count] ?? this.#rows.at(-1)
  }
  getCurId(): number {
    return this.next?.id ?? 0
  }
  /** The free claims that are left today. Below 0 if the player has also made claims that need a recharge. */
  getLeftCount(): number {
    return this.freeCount - this.#count
  }
  /** The ms until the next free claim; 0 or less if it can be made now. */
  getLeftTime(): number {
    return (this.jubaoData?.time ?? 0) - (ServerTimeUtils.clientTime - this.getInfoTime)
  }
  /** The level that the player needs for the next claim. */
  getCanGetLevel(): number {
    return this.next?.level ?? 0
  }
  /** Whether all claims of the day were made, and otherwise the next one. */
  checkGetAll(): readonly [isAll: boolean, next?: BowlRow] {
    const next = this.#rows[this.#count]
    return next ? [false, next] : [true]
  }

  /** Sets the red dot. The caption of the bowl's button, which counts down to the next claim, knows when it is due. */
  setRed(isDue: boolean): void {
    if (isDue === this.#isRed) return
    this.#isRed = isDue
    RedPointManager.getInstance().checkRedPointById(RedPointId.jubaopen)
  }
  getIsRed(): boolean {
    return this.#isRed
  }
}

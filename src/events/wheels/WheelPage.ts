import type { ProtoId } from '../../../protocol/ids'
import { ActivityPage, type ActivityState, type PageParams } from '../../activities/pages/ActivityPage'
import { ActiveManager } from '../../activities/state/ActiveManager'
import Wheel from './Wheel'

type Spin = typeof ProtoId.C_275 | typeof ProtoId.C_283 | typeof ProtoId.C_287 | typeof ProtoId.C_289

/** The state of a cell whose prize is still on the wheel. */
export const ON_WHEEL = 0
/** The state of a cell whose prize was drawn. */
export const DRAWN = 1
/** The id in `LangCfg` of the rules that most wheels share. */
export const WHEEL_RULES = '46'

/**
 * The page of an activity with a wheel. The server draws a prize, the hand turns to it, and then the page claims it.
 * Subclasses name the request and show the state. Their HTML has `<i data-prefab="events/Wheel"
 * data-node="wheel"></i>`.
 */
export abstract class WheelPage extends ActivityPage {
  protected abstract readonly spinRequest: Spin
  readonly wheel = this.part('wheel', Wheel)

  override onLoad(): void {
    super.onLoad()
    this.wheel.onStart = () => this.spin()
  }
  override refresh(params?: PageParams | null): void {
    if (params?.data && params.data !== this.data) this.wheel.rest(0)
    super.refresh(params)
  }

  /** The numbers in the text `count`. Their meaning differs from page to page. */
  protected numbers(): number[] {
    return this.count.split(',').map(Number)
  }

  /** Asks the server for a draw. Subclasses can refuse it before that. */
  protected spin(): void {
    const { id } = this.data ?? {}
    if (!id) return
    this.request(this.spinRequest, { id }, reply => {
      if (!this.node.running || id !== this.data?.id) return
      // the server numbers the cells from 1
      this.wheel.turnTo(reply.prize - 1, () => this.#claimPrize(id, reply.prize))
    })
  }
  /** Claims the prize, and then asks for the new state, even if the claim was refused. */
  #claimPrize(id: string, cell: number): void {
    ActiveManager.instance.sendMsgReward(id, String(cell), () => this.isValid && this.requestRes())
  }

  /** Ignores new states while the hand turns, since they would reveal the prize. */
  protected override onState(state: ActivityState): void {
    if (this.wheel.isTurning) return
    super.onState(state)
    this.showRecord(state)
  }
  /** Shows the state of the wheel. */
  protected abstract showRecord(state: ActivityState): void
  /** The prizes in the state aren't claimable rewards, so they aren't saved. */
  protected override saveRewards(): void {}
  protected drawRows(): void {}
}

import type { Message } from '../../../protocol/codec'
import { ACTIVE_STATUS, Active_Type } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UIBase } from '../../ui/panels/UIBase'
import { KeptOrder } from '../../ui/widgets/KeptOrder'
import { isShowConditionMet } from '../checks/bought'
import { ActiveConfigManager } from '../state/ActiveConfigManager'
import { ActiveManager } from '../state/ActiveManager'
import type { OpenSvrActiveRow, OperaActiveRow, SubActiveRow } from '../tables'
import ActivityHead from './ActivityHead'

export type ActivityRow = OpenSvrActiveRow | OperaActiveRow
export type ActivityState = Message<'OpenActivityPanelResponse'>

/** The parameters with which a hall opens a page. */
export interface PageParams {
  data?: ActivityRow
  /** A parameter for the page from the code that has opened the hall. */
  pars?: unknown
}

const { Active_CanGet, Active_HasGet } = ACTIVE_STATUS

/**
 * The page of an activity in a hall. It shows the remaining time, asks the server for the state of the rewards, and
 * claims them. The same page can show several activities, one after the other. Subclasses draw the rows.
 */
export abstract class ActivityPage extends UIBase {
  readonly head = this.part('head', ActivityHead)
  /** The text before the description. */
  protected readonly heading: string = ''
  data: ActivityRow | undefined
  /** The player's progress from the server's last answer; empty before the first one. */
  count = ''
  openday = 0
  /** The positions of the rows, which don't change while the page is open. */
  protected readonly places = new KeptOrder()
  /** Whether the server has answered since the page was opened. */
  #hasState = false
  /** The id of the activity whose state was requested, until the answer arrives. */
  #requestedId = ''
  /** Whether something has changed since that request, so that another one is needed. */
  #needsRequest = false
  /** The ids of the rewards whose claims haven't been answered yet. */
  readonly #pendingClaims = new Set<string>()
  /** Whether the rows are drawn again in the next frame. */
  #isStale = false

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ACTIVE_STATUS_CHANGE, this.updateRed, this)
    events.addEvent('ACTIVE_REWARD', id => {
      if (id === this.data?.id) this.requestRes()
    })
  }
  /** Updates the page when an attribute of the player changes, for pages whose progress depends on them. */
  protected askOnAttributes(): void {
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, () => this.requestRes())
  }

  override refresh(params?: PageParams | null): void {
    this.places.reset()
    this.#hasState = false
    if (params?.data && params.data !== this.data) {
      this.data = params.data
      this.count = ''
    }
    super.refresh()
  }
  override draw(): void {
    this.openday = ServerTimeUtils.getOpenServerDay()
    if (!this.data) return
    this.head.show(this.data, this.heading)
    this.head.countDown(this.leftTime(this.data))
    this.refreshInfo()
    this.requestRes()
  }

  /** The remaining time in ms; null for a page without a countdown. */
  protected leftTime(data: ActivityRow): number | null {
    const isMerged = data.type === Active_Type.merageSvr
    return isMerged
      ? ActiveManager.instance.getMergeLeftTime(data as OpenSvrActiveRow)
      : ActiveManager.instance.getLeftTime(data)
  }

  // ---- the state of the activity ----

  /** Asks the server for the state. While one request is pending, further ones are combined into one after it. */
  requestRes(): void {
    const { id } = this.data ?? {}
    if (!id || !this.node.running) return
    this.#needsRequest = this.#requestedId === id
    if (this.#needsRequest) return
    this.#requestedId = id
    // if the activity is closed, the callback runs without a reply
    ActiveManager.instance.sendMsg(id, (_, reply, result) => this.onRequestResp(id, reply, result))
  }

  protected onRequestResp(id: string, reply?: ActivityState, result?: number): void {
    if (result === 0 && reply) {
      this.saveRewards(id, reply)
      if (id === this.data?.id) {
        if (!this.#hasState) this.places.reset()
        this.#hasState = true
        this.onState(reply)
      }
      this.updateRed()
    }
    if (id !== this.#requestedId) return
    this.#requestedId = ''
    if (this.#needsRequest) this.requestRes()
  }
  protected saveRewards(id: string, state: ActivityState): void {
    ActiveManager.instance.saveRewardStates(id, state)
  }
  protected onState({ count }: ActivityState): void {
    this.count = count
  }

  // ---- rewards ----

  statusOf({ pid, id }: SubActiveRow): number {
    return ActiveManager.instance.getSubActiveStatus(pid, id)
  }

  /** Claims a reward, if that isn't happening already. */
  claim(row: SubActiveRow): void {
    if (this.#pendingClaims.has(row.id) || this.statusOf(row) !== Active_CanGet) return
    this.#pendingClaims.add(row.id)
    ActiveManager.instance.sendMsgReward(row.pid, row.id, (_, _reply, result) =>
      this.onGetRequestResp(row, result),
    )
  }
  protected onGetRequestResp(row: SubActiveRow, result?: number): void {
    this.#pendingClaims.delete(row.id)
    if (result !== 0) {
      // the page is out of date: another player was faster, or a new day has begun
      this.requestRes()
      return
    }
    ActiveManager.instance.updateSubActiveStatus(row.pid, row.id, Active_HasGet, { notifies: true })
    // draw the rows here, since there is no event while other rewards can still be claimed
    this.updateRed()
  }

  /** Whether a row is shown. Some need a day of the server, or a player who has been reborn often enough. */
  protected isShown(row: SubActiveRow): boolean {
    return isShowConditionMet(row, this.openday)
  }
  /** The position of a row when the page opens: first claimable rewards, then open ones, then claimed ones. */
  protected placeOf(row: SubActiveRow): number {
    const status = this.statusOf(row)
    return status === Active_CanGet ? -1 : status
  }

  /** Draws the rows in the next frame, so that several changes are drawn at once. */
  updateRed(): void {
    this.#isStale = true
  }
  override update(): void {
    if (this.#isStale) this.refreshInfo()
  }
  refreshInfo(): void {
    this.#isStale = false
    if (!this.data) return
    const { id, type } = this.data
    const rows =
      type === Active_Type.operaActive
        ? ActiveConfigManager.getOperaSubActive(id)
        : ActiveConfigManager.getOpenSvrSubActive(id)
    const place = (row: SubActiveRow) => this.places.positionOf(row.id, this.placeOf(row))
    this.drawRows(rows.filter(row => this.isShown(row)).sort((a, b) => place(a) - place(b)))
  }
  protected abstract drawRows(rows: readonly SubActiveRow[]): void
}

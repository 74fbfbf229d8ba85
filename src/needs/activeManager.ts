// Calls that the room `activities` fills in; see `src/engine/needs.ts`.
import type { Message } from '../../protocol/codec'
import type { Command } from '../core/CmdUtils'
import { need } from '../engine/needs'

type Id = string | number

/** An activity of the first days of a server, or of the first days after a merge. */
export interface ActivityRow {
  id: string
  /** The group of activities to which it belongs. */
  hdId?: string
  /** An `Active_Type`. */
  type?: number
  /** The day on which it begins. */
  showTime: number
  /** The hours that it lasts. */
  endTime: number
  /** The window or page that shows it. */
  viewId?: string
}

/** A callback for an answer. The room `activities` can give it a value of its own, `arg`; callers elsewhere don't. */
type Then<M> = (arg: undefined, answer?: M, result?: number) => void

/** Activities and their rewards. */
export const activeManager = need('activities', {
  /** Asks the server which activities are running. */
  sendRefreshActive: (): void => {},
  /** Whether the campfire burns today. */
  checkKaohuoNpc: (): boolean => false,

  // ---- remaining time in ms ----

  /** The ms until the last activity of a group ends. */
  getHdLeftTime: (_group: string): number => 0,
  /** The ms until a scheduled game ends; -1 for one without an end, 0 if it isn't running. */
  getActiveLeftTime: (_id: string): number => 0,
  /** The ms until an activity ends; negative if it is over. */
  getLeftTime: (_id: string): number => 0,
  /** The ms until an activity's page closes. Rewards can still be claimed after the activity's end. */
  getCloseTime: (_id: string): number => 0,

  // ---- rewards to claim ----

  /** The `ACTIVE_STATUS` of an activity; -1 if it is unknown. A group has `Active_CanGet` or -1. */
  getActiveStatus: (_id: string): number => -1,
  /** Whether an activity has rewards that cost coins or charms. */
  checkIsZhiGou: (_id: string): boolean => false,
  /**
   * `Active_CanGet` if the player can pay for one of these rewards, otherwise `Active_NotGet`; false while the client
   * doesn't know their state.
   */
  checkIsRedActive: (_id: string): number | false => false,
  /** Whether the group has a reward that the player can afford. */
  checkAllZhiGouRed: (_group: string): boolean => false,
  /** Whether the player can afford a sponsorship of the day. */
  updateMeiRiZanZhuRed: (): boolean => false,
  /** Whether a new year's trial has a reward to claim. */
  getLnslRed: (): boolean => false,

  // ---- rows and groups ----

  /** The row of an activity of the first days. */
  getOpenSvrActive: (_id: string): ActivityRow | undefined => undefined,
  /** The rows of a group's activities that this server has now or later. */
  getOpenSvrByHdId: (_group: string): readonly ActivityRow[] => [],
  /** The group of an activity whose dates the server decides. */
  getOperaGroup: (_id: string): string | undefined => undefined,
  /** The running activities whose dates the server decides. */
  operationActivitys: (): readonly { readonly activityId: string }[] => [],
  /** Whether the activity's battle pass is running. */
  hasPass: (_id: string): boolean => false,

  // ---- offers ----

  /** Whether a scheduled game is running. For other activities: whether the status of their rewards is known. */
  activeIsOpen: (_id: string): boolean => false,
  /** The command that opens a window on the page of an event that is held right now, if it has such a page. */
  pageHeldIn: (_panel: unknown): Command | undefined => undefined,
  /** The running investment plans; `until` is the time of their end in ms. */
  smtouziIsShow: (): readonly Message<'OpenPlan'>[] | undefined => undefined,
  /** Whether an activity is open for this player now. */
  activeOpenByCfg: (_activityId: Id): boolean => false,
  /** Asks for the state of an activity and its parts. There is no answer if the activity is over. */
  sendMsg: (_id: string, _then: Then<Message<'OpenActivityPanelResponse'>>): void => {},
  /** The state of a reward: 0 not earned yet or unknown, 1 to be claimed, 2 claimed. */
  getSubActiveStatus: (_id: string, _part: string): number => 0,
  /** Stores the state of an activity's rewards from an answer of the server. */
  saveRewardStates: (_id: string, _answer: Pick<Message<'OpenActivityPanelResponse'>, 'list'>): void => {},
  /** Whether the offer for a first payment is open and has something left to claim. */
  checkHaveFirstRecharge_new: (): boolean => false,
  /** Whether the privileges are open. */
  checkTeQuanOpen: (): boolean => false,
  /** Asks for the player's state in an investment plan; `touziStatus` 0 means that he hasn't joined. */
  sendGetHhyTzMsg: (_plan: string, _then: Then<Message<'TouZiPanelResp'>>): void => {},
})

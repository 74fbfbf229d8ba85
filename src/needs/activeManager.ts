// Calls that the room `activities` fills in; see `src/engine/needs.ts`.
import type { Message } from '../../protocol/codec'
import type { Command } from '../core/CmdUtils'
import { need } from '../engine/needs'

type Id = string | number

/** An activity of the first days of a server, or of those after a merge. */
export interface ActivityRow {
  id: string
  /** Its group. */
  hdId?: string
  /** An `Active_Type`. */
  type?: number
  /** The day on which it begins, and for how many hours it lasts. */
  showTime: number
  endTime: number
  /** The window or page that shows it. */
  viewId?: string
}

export const activeManager = need('activities', {
  /** Asks the server anew which activities run. */
  sendRefreshActive: (): void => {},
  /** The camp fire burns today. */
  checkKaohuoNpc: (): boolean => false,

  // ---- how long they run, in ms ----

  /** Until the last activity of the group ends. */
  getHdLeftTime: (_group: string): number => 0,
  /** Until a scheduled game activity ends; -1 for one that has no end. */
  getActiveLeftTime: (_id: string): number => 0,
  /** Until an activity ends. */
  getLeftTime: (_id: string): number => 0,
  /** Until its window closes: what was won may be claimed after the end. */
  getCloseTime: (_id: string): number => 0,

  // ---- what there is to claim ----

  /** An `ACTIVE_STATUS`, of an activity or a group. */
  getActiveStatus: (_id: string): number => -1,
  /** Some of its rewards are bought with coins of the game. */
  checkIsZhiGou: (_id: string): boolean => false,
  /** The `ACTIVE_STATUS` of those; false while nobody has asked for them. */
  checkIsRedActive: (_id: string): number | false => false,
  /** An activity of the group has such a reward that the player can pay. */
  checkAllZhiGouRed: (_group: string): boolean => false,
  /** The player can pay a sponsorship of the day. */
  updateMeiRiZanZhuRed: (): boolean => false,
  /** A trial of the new year waits for its reward. */
  getLnslRed: (): boolean => false,

  // ---- which there are ----

  /** The row of an activity of the first days, and all of a group that concern this server. */
  getOpenSvrActive: (_id: string): ActivityRow | undefined => undefined,
  getOpenSvrByHdId: (_group: string): readonly ActivityRow[] => [],
  /** The group of an activity that runs at other times. */
  getOperaGroup: (_id: string): string | undefined => undefined,
  /** Those that run by the server's word. */
  operationActivitys: (): readonly { readonly activityId: string }[] => [],
  /** The battle pass of that activity runs. */
  hasPass: (_id: string): boolean => false,

  // ---- offers ----

  /** The activity runs now. */
  activeIsOpen: (_id: string): boolean => false,
  /** The command that opens a window on the page of a game that is held right now, if it has one. */
  pageHeldIn: (_panel: unknown): Command | undefined => undefined,
  /** The investments that run; `until` is an end time in ms. */
  smtouziIsShow: (): readonly Message<'OpenPlan'>[] | undefined => undefined,
  /** By its row the activity is open today. */
  activeOpenByCfg: (_activityId: Id): boolean => false,
  /** Asks for the state of an activity; the answer has its parts. Nothing comes when the activity is over. */
  sendMsg: (
    _id: string,
    _then: (arg: undefined, answer?: Message<'OpenActivityPanelResponse'>, result?: number) => void,
  ): void => {},
  /** 0 not yet earned, 1 to be claimed, 2 claimed. */
  getSubActiveStatus: (_id: string, _part: string): number => 0,
  /** Keeps how its parts stand, as the server has answered. */
  noteRewards: (_id: string, _answer: Pick<Message<'OpenActivityPanelResponse'>, 'list'>): void => {},
  /** The offer for a first payment is open, and something of it is still to be claimed. */
  checkHaveFirstRecharge_new: (): boolean => false,
  /** The privileges are open. */
  checkTeQuanOpen: (): boolean => false,
  /** Asks how the player stands with an investment plan; `touziStatus` 0 is without one. */
  sendGetHhyTzMsg: (
    _plan: string,
    _then: (arg: undefined, answer?: Message<'TouZiPanelResp'>, result?: number) => void,
  ): void => {},
})

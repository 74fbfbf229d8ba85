import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ACTIVE_IDS, ACTIVE_STATUS, Active_Type } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { TaskManager } from '../../tasks/records/TaskManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { ActiveConfigManager } from './ActiveConfigManager'
import { type ActiveRecord, ActiveRecords } from './ActiveRecords'
import { type ActivityInfo, now, rowOf } from './ActiveTimes'
import { ANY_REWARD } from './anyReward'

declare module '../../core/events' {
  interface Events {
    /** The server has sent the list of running activities, or a new one. */
    ACTIVE_LISTED: []
    /** After the login and after a reconnection: offers and activities are requested again. */
    ACTIVE_REFRESH: []
    /** An activity of this hall has begun. */
    ACTIVE_CHANGE: [hall: string]
    /** An activity is over. */
    ACTIVE_TIMEOVER: [over: { id: string }]
    /** The server has switched an activity on or off. */
    ACTIVE_UPDATE_PANEL: []
  }
}

/** Receives the extra argument that was given with a request, the answer, and the result (0 for success). */
type Callback<A, M> = (arg: A, answer?: M, result?: number) => void

/** The id of the weekly welfare. */
const WEEKLY_WELFARE = 'yy_qifl'
/** The number of days after the server's opening on which the goals of the first week are open. */
const GOAL_DAYS = 7
/** The ids of two tasks that could be done once a day. Neither exists at present. */
const DAILY_TASKS = ['BFMJ0001', 'BFMJ0002']
const bus = EventUtils.instance

/** The system of the hall of games. */
const GAME_HALL = 'so_huodongdating'

/** The ids of activities that start again or end at midnight. Many of them don't exist at present. */
const dailyActivities = [
  'kf_djjj',
  'kf_kfth',
  'kf_dljj',
  'kf_dlth',
  'kf_qhjj',
  'kf_qhth',
  'kf_hdjj',
  'kf_hdth',
  'kf_jljj',
  'kf_jlth',
  'kf_fzjj',
  'kf_fzth',
  'kf_bsjj',
  'kf_bsth',
  'kf_cbjj',
  'kf_cbth',
  'kf_sbth',
  'kf_xffl',
  'kf_hsfl',
  'hf_kuanghuan',
  'hf_chongzhi',
  'hf_zhanling',
  'hf_libao',
  'hf_zhigou',
  'hf_zp',
  'hf_shangcheng',
  'kf_zbsb',
]

/** The state of all activities by the server's messages: which ones run, until when, and what the player can claim. */
export class ActiveManager extends ActiveRecords {
  static #instance: ActiveManager | null = null
  static get instance(): ActiveManager {
    return (ActiveManager.#instance ??= new ActiveManager())
  }
  static destroyInstance(): void {
    ActiveManager.#instance = null
  }

  /** The activities that the server switches on (1) and off (0), by their ids. */
  readonly serverActiveStatus = new Map<string, number>()
  /** The ids of the activities whose rewards were requested today, for the red dots. */
  readonly isNetActive = new Set<string>()
  /** The ids of the open investment plans; null if there are none, and until the server has listed them. */
  hhytouziIsShow: readonly string[] | null = null
  /** The stages of the tower's fund that the player has bought. */
  tongTianTaIsBuy: readonly string[] = []

  /** Whether the server has sent the list of running games since the login. Games in later messages have just begun. */
  #hasGameList = false

  // ---- buttons ----

  /** Shows the button of the activity's hall. */
  showActive(id: string): void {
    const { hdId } = this.createActive(id)
    if (hdId) SysOpenManager.instance.triggerByActivity(hdId)
  }
  /** Removes the activity, and the button of its hall if no other activity is left there. */
  hideActive(id: string): void {
    const record = this.datas.get(id)
    if (!record) return
    this.datas.delete(id)
    // activities without a condition are open for everybody
    const isForPlayer = (other: string) => rowOf(other)?.openType === undefined || this.activeOpenByCfg(other)
    const isStillOpen = ([other, { hdId }]: [string, ActiveRecord]) =>
      hdId !== undefined && hdId === record.hdId && this.getLeftTime(other) > 0 && isForPlayer(other)
    // an activity without a hall has a button of its own
    if (![...this.datas].some(isStillOpen)) SysOpenManager.instance.closeByActivity(record.hdId ?? id)
  }

  // ---- requests ----

  /**
   * Asks for the state of an activity's rewards. If its page is closed, the callback runs at once, without any values.
   */
  sendMsg<A = undefined>(
    id: string,
    callback?: Callback<A | undefined, Message<'OpenActivityPanelResponse'>>,
    arg?: A,
  ): void {
    MyLog.log('获取开服活动信息id:', id)
    if (this.getCloseTime(id) > 0)
      NetAPI.sendMsgCallBack(ProtoId.C_201, { id }, (...reply) => callback?.(...reply), arg)
    else callback?.(undefined)
  }
  /** Claims or buys a reward. The caller must save the new state. */
  sendMsgReward<A = undefined>(
    id: string,
    subId: string,
    callback?: Callback<A | undefined, Message<'ActivityReward'>>,
    arg?: A,
  ): void {
    NetAPI.sendMsgCallBack(ProtoId.C_202, { id, reward: subId }, (...reply) => callback?.(...reply), arg)
  }

  /**
   * Requests the state of all activities and games, after the login and after a reconnection. `onGames` and `onRewards`
   * handle the answers, too: the callbacks only look for what is missing in these lists.
   */
  sendRefreshActive(): void {
    // the running games
    NetAPI.sendMsgCallBack(ProtoId.C_102, null, (reply, result) => {
      if (result === 0 && reply) this.#closeMissingGames(reply.list)
    })
    // the running activities
    NetAPI.sendMsg(ProtoId.C_250)
    // the claimable rewards
    NetAPI.sendMsgCallBack(ProtoId.C_203, null, (reply, result) => {
      if (result === 0 && reply) this.#resetMissingRewards(reply.list)
    })
    // the surprise offers, the daily sponsorship, the goals of the first week, and the trials of the new year
    for (const id of [ProtoId.C_228, ProtoId.C_216, ProtoId.C_226, ProtoId.C_274]) NetAPI.sendMsg(id)
    NetAPI.sendMsg(ProtoId.C_249, { id: WEEKLY_WELFARE })
    bus.emit('ACTIVE_REFRESH')
  }

  // ---- messages of the server ----

  /** Handles the list of all running activities. Those that are no longer in it are over. */
  onList(list: readonly ActivityInfo[] = []): void {
    const isListed = (id: string) => list.some(({ activityId }) => activityId === id)
    const over = this.operationActivitys.filter(({ activityId }) => !isListed(activityId))
    const isFirstList = !this.operationActivitys.length
    this.operationActivitys = list
    for (const { activityId } of over) this.hideActive(activityId)
    this.#updateOperaActivities()
    // when the first list arrives, it isn't known yet whether there are investment plans: their button is shown, and
    // hidden again if there are none. Later lists show it only if there are plans
    this.showOpen({ withPlans: isFirstList || this.hhytouziIsShow !== null })
    bus.emit('ACTIVE_LISTED')
  }
  /** Handles an activity that begins now, maybe not for the first time. */
  onBegin(info: ActivityInfo): void {
    const { activityId: id } = info
    const others = this.operationActivitys.filter(({ activityId }) => activityId !== id)
    // an activity that is already running keeps its times
    if (this.getLeftTime(id) <= 0) this.operationActivitys = [...others, info]
    if (id === WEEKLY_WELFARE) NetAPI.sendMsg(ProtoId.C_249, { id })
    this.#updateOperaActivities()
    bus.emit('ACTIVE_LISTED')
    const hall = (rowOf(id) ?? ActiveConfigManager.getOperaActiveById(id))?.hdId
    if (!hall) return
    // only shows the button if the activity is open for this player: else its window would be empty
    this.showOpen()
    bus.emit(EventType.ACTIVE_CHANGE, hall)
  }
  /** Updates the red dots of the activities that the server starts. */
  #updateOperaActivities(): void {
    for (const { id } of ActiveConfigManager.getOperaActive()) this.updateActiveStatus(id)
  }

  /** Shows the buttons of all activities that are open for the player. Investment plans have rules of their own. */
  showOpen({ withPlans = false } = {}): void {
    for (const { id, hdId } of rows('OpenSvrActiveCfg')) {
      // some messages are only handled for activities that have a record
      this.createActive(id)
      const isPlan = withPlans && hdId === ACTIVE_IDS.Activity_HHY_tzhd
      if (isPlan || (this.hasTime(id) && this.activeOpenByCfg(id))) this.showActive(id)
    }
    // activities that the server starts again and again have no conditions
    for (const { id } of ActiveConfigManager.getOperaActive()) if (this.hasTime(id)) this.showActive(id)
  }

  /** Handles games that begin, or end (`type` 0). */
  onGames(list: Message<'HuodongOpenOrCloseResp'>['list']): void {
    for (const { id, type, time } of list) {
      // the hall of investments is open only while there are plans in it
      const isHallWithoutPlans = id === ACTIVE_IDS.Activity_HHY_tzhd && this.hhytouziIsShow === null
      if (type !== 0 && !isHallWithoutPlans) {
        const record = this.createActive(id)
        const hasJustBegun = this.#hasGameList && record.endTime === -1
        // the horn is only for players who have the hall
        if (hasJustBegun && SysOpenManager.getOpenByDataId(GAME_HALL)?.isOpen)
          AudioManager.playSound(SoundName.horn)
        if (time) record.endTime = now() + Number(time)
        SysOpenManager.instance.triggerByActivity(id)
      } else {
        this.datas.delete(id)
        SysOpenManager.instance.closeByActivity(id)
      }
    }
    this.#hasGameList = true
    // these dots are lit while their games run
    for (const dot of [RedPointId.liudaoOpen, RedPointId.gongshaOpen])
      RedPointManager.getInstance().checkRedPointById(dot)
  }

  /** Closes the games that are missing in the list of all running ones: they ended while the connection was lost. */
  #closeMissingGames(list: Message<'HuodongOpenOrCloseResp'>['list']): void {
    const over = [...this.datas]
      .filter(([id, { endTime }]) => endTime !== -1 && !list.some(game => game.id === id))
      .map(([id]) => ({ id, type: 0, time: '' }))
    if (over.length) this.onGames(over as typeof list)
  }

  /** Resets the rewards that are missing in the list of all claimable ones. */
  #resetMissingRewards(list: Message<'CanRewardIdsResp'>['list']): void {
    const { Active_CanGet, Active_NotGet } = ACTIVE_STATUS
    const isClaimable = (id: string, part: string) =>
      list.some(activity => activity.id === id && activity.list.includes(part))
    for (const [id, { subActive = [] }] of this.datas) {
      const parts = [...subActive].filter(
        ([part, { status }]) =>
          status === Active_CanGet &&
          (part === ANY_REWARD || ActiveConfigManager.getOpenSvrSubActive(id, part)) &&
          !isClaimable(id, part),
      )
      for (const [part] of parts) this.updateSubActiveStatus(id, part, Active_NotGet)
      if (parts.length) this.updateActiveStatus(id)
    }
  }

  /** Handles new claimable rewards, and activities that have ended. */
  onRewards(list: Message<'CanRewardIdsResp'>['list']): void {
    for (const { id, list: rewards } of list) {
      // in place of a reward's id there can be a word about the end of the activity: "end" if it shares the button of
      // its hall, "timeend" if it has a button of its own. The local server sends neither
      for (const reward of rewards) {
        if (reward === 'end') this.hideActive(id)
        else if (reward === 'timeend') {
          if (this.datas.has(id)) bus.emit(EventType.ACTIVE_TIMEOVER, { id })
        } else this.updateSubActiveStatus(id, reward, ACTIVE_STATUS.Active_CanGet)
      }
      // this does nothing after "timeend", whose event has removed the record
      if (!rewards.includes('end')) this.updateActiveStatus(id, ACTIVE_STATUS.Active_CanGet)
    }
  }
  /** Handles the end of an activity. */
  onTimeOver(id?: string): void {
    if (id && this.datas.delete(id)) SysOpenManager.instance.closeByActivity(id)
  }

  /** Handles an activity that the server switches on (1) or off (0). */
  onSwitch(id: string, status: number): void {
    this.serverActiveStatus.set(id, status)
    bus.emit(EventType.ACTIVE_UPDATE_PANEL)
  }

  // ---- the beginning of a day ----

  /** Shows the buttons of the daily sponsorship and of the goals of the first week. */
  startDay(): void {
    // below its level the hall would be empty
    if (this.activeOpenByCfg(ACTIVE_IDS.Activity_NewMrcz)) this.showActive(ACTIVE_IDS.Activity_NewMrcz)
    if (ServerTimeUtils.getOpenServerDay() <= GOAL_DAYS) this.showActive(ACTIVE_IDS.Activity_qrfs)
    else SysOpenManager.instance.closeByActivity(ACTIVE_IDS.Activity_qrfs)
  }

  /** Forgets what was valid only yesterday, and requests the new state. */
  updateDayChange(): void {
    this.clearResetActiveRed()
    this.startDay()
    // the daily sponsorship
    NetAPI.sendMsg(ProtoId.C_216)
    this.isNetActive.clear()
    NetAPI.sendMsg(ProtoId.C_249, { id: WEEKLY_WELFARE })
    GameAPI.me.cleanRewardStatus()
    for (const task of DAILY_TASKS) TaskManager.removeFinishTask(task)
  }
  /** Resets the daily rewards and their red dots, and closes the windows that show them. */
  clearResetActiveRed(): void {
    this.datas.get(ACTIVE_IDS.Activity_NewMrcz)?.subActive?.clear()
    for (const panel of [PANEL_ID.ActivityPanel, PANEL_ID.NewYearPanel]) UIManager.instance?.closePanel(panel)
    for (const id of dailyActivities) {
      const row = this.activeIsOpen(id) && rowOf(id)
      if (!row) continue
      const left = row.type === Active_Type.merageSvr ? this.getMergeLeftTime(row) : this.getLeftTime(row)
      // an activity that is over gets its status from the rewards that are left
      if (left <= 0) this.updateActiveStatus(id)
    }
  }
}

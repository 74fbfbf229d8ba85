import type { Message } from '../../../protocol/codec'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { wallHour, wallLater, wallTime } from '../../core/wallTime'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { standing } from '../../hud/systems/standing'
import { PfManger } from '../../platform/channel/PfManger'
import type { GameActivityRow, OpenSvrActiveRow } from '../tables'
import { ActiveConfigManager } from './ActiveConfigManager'
import { countedOf } from './hours'
import { holds, skipsTime } from './openRules'
import * as sieges from './sieges'

export type ActivityInfo = Message<'OperationActivityInfo'>
type Named = string | { id: string }

const HOUR = 3_600_000
const DAY = 24 * HOUR
/** The fire in the city burns on the days before this one. */
const FIRE_DAYS = 9
/** Ms before its end at which a merged-server activity is told to end. */
const EARLY = 60_000

export const countedDay = (): number =>
  countedOf(ServerTimeUtils.getOpenServerDay(), ServerTimeUtils.getMergerServerDay())

const idOf = (activity: Named): string => (typeof activity === 'string' ? activity : activity.id)
export const now = (): number => ServerTimeUtils.svrCurTime
export const rowOf = (id: string): OpenSvrActiveRow | undefined => ActiveConfigManager.getOpenSvrActive(id)

/** Games whose ids begin with "hd006" are sieges, between servers where they say so. */
const siegeRows = (where: 'here' | 'across'): GameActivityRow[] =>
  ActiveConfigManager.getGameActivityByShow().filter(
    ({ id }) => id.startsWith('hd006') && id.includes('kuafu') === (where === 'across'),
  )

/** Which activities run, until when, and whether they are open to the player. */
export abstract class ActiveTimes {
  /** What runs, by the server's word. */
  operationActivitys: readonly ActivityInfo[] = []
  abstract activeIsOpen(id: string): boolean

  // ---- how long they run ----

  #infoOf(activity: Named): ActivityInfo | undefined {
    return this.operationActivitys.find(({ activityId }) => activityId === idOf(activity))
  }
  #left(activity: Named, until: 'endTime' | 'closeTime'): number {
    const info = this.#infoOf(activity)
    return info ? info[until] - now() : 0
  }
  /** On how many days the player can have a part in it: he, or his server, may have come in the middle. */
  daysOf(activity: Named): number {
    const info = this.#infoOf(activity)
    if (!info) return Infinity
    const from = Math.max(info.startTime, ServerTimeUtils.roleCreateTime)
    return Math.ceil(wallTime(wallHour(from), info.endTime) / DAY)
  }
  /** In ms; below 0 once it is over, 0 when the server doesn't list it. */
  getLeftTime(activity: Named): number {
    return this.#left(activity, 'endTime')
  }
  /** The same for the time in which it can still be read and claimed. */
  getCloseTime(activity: Named): number {
    return this.#left(activity, 'closeTime')
  }
  operaActiveLeftTime(id: string): number {
    return this.getLeftTime(id)
  }
  getMergeLeftTime({ showTime, endTime }: { showTime: number; endTime: number }): number {
    const passed = ServerTimeUtils.getMergerSvrTime() - (showTime - 1) * DAY
    return endTime * HOUR - EARLY - passed
  }
  /** Until the last activity of a group ends. */
  getHdLeftTime(group: string): number {
    const ends = this.operationActivitys.flatMap(({ activityId, endTime }) => {
      const row = rowOf(activityId) ?? ActiveConfigManager.getOperaActiveById(activityId)
      if (!row) MyLog.log(`找不到活动配置activityId：${activityId},活动hdId：${group}`)
      return row?.hdId === group ? endTime : []
    })
    return Math.max(0, ...ends.map(end => end - now()))
  }

  // ---- for whom they are open ----

  /** An activity of the tables is open to this player now. */
  activeOpenByCfg(activityId: string | number): boolean {
    const id = String(activityId)
    const row = rowOf(id)
    if (!row) MyLog.log('缺少kaiFuActivity表里的数据，主活动ID是： ', id)
    return row !== undefined && holds(row, standing) && (skipsTime(row) || this.hasTime(id))
  }
  /** The name of the server is looked at for a while after it was won. */
  protected hasTime(id: string): boolean {
    const isNaming = id === 'kf_guanming' && PfManger.isBellwyn
    return (isNaming ? this.getCloseTime(id) : this.getLeftTime(id)) > 0
  }

  /** Whether the merge came `days` after the opening, or later. */
  static showHeFuHuodong(days: number): boolean {
    return ServerTimeUtils.mergerServerTime >= wallLater(ServerTimeUtils.openServerTime, days * DAY)
  }
  static readonly getOpenServerDayYuGao = sieges.getOpenServerDayYuGao
  static readonly getTodayHourMinTime = sieges.getTodayHourMinTime
  static readonly GetTimeStamp = sieges.GetTimeStamp

  getGongshaOpenLeftTime(): sieges.NextStart {
    return sieges.nextStart(siegeRows('here'), sieges.ofServer, id => this.activeIsOpen(id))
  }
  getKuaFuGongshaOpenLeftTime(): sieges.NextStart {
    return sieges.nextStart(siegeRows('across'), sieges.acrossServers, id => this.activeIsOpen(id), {
      withDaily: true,
    })
  }

  /** A system's own rule, but for the sieges: the local one makes room for the one between servers. */
  checkSysOpenExt(sysId: string): boolean {
    const isOpen = SysOpenManager.instance.isOpenById(sysId, { ignoresActivity: true })
    if (sysId === 'so_shachengjuezhan2' && isOpen) {
      const { closeOpenDay } = ActiveConfigManager.getGameActivityById('hd006') ?? {}
      const [start] = this.getGongshaOpenLeftTime()
      return !closeOpenDay || sieges.dayOf(start ?? 0) < closeOpenDay
    }
    if (sysId === 'so_kuafushacheng' && !isOpen) {
      const { activeDay } = ActiveConfigManager.getGameActivityById('hd006_3kuafu') ?? {}
      const start = this.getKuaFuGongshaOpenLeftTime()[0] ?? 0
      return !!activeDay && sieges.dayOf(start) > activeDay && Math.ceil((start - now()) / DAY) < 7
    }
    return isOpen
  }

  checkKaohuoNpc(): boolean {
    return countedDay() < FIRE_DAYS
  }
}

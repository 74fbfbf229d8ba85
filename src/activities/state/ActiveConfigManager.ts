import { DataManager } from '../../config/DataManager'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Pfconst } from '../../platform/channel/Pfconst'
import { PfManger } from '../../platform/channel/PfManger'
import { getActivitysByShow } from '../links/queries'
import type { GameActivityRow, OpenSvrActiveRow, OperaActiveRow, SubActiveRow } from '../tables'
import { concerns, type ServerAge } from './windows'

/** Debug editions share their rows. */
const DEBUG = 'test'

/** The rows of activities. */
export class ActiveConfigManager {
  /** A scheduled game, as this edition has it. */
  static getGameActivityById(id: string): GameActivityRow | undefined {
    const edition = PfManger.isDebugPlat ? DEBUG : Pfconst.pid
    const own = rows('ActivePlatfromCfg').find(row => row.pid === edition && row.id === id)
    return own ?? DataManager.getData('ActiveCfg', id)
  }
  static getGameActivityByShow(): GameActivityRow[] {
    return getActivitysByShow()
  }
  /** Its title and its icon. */
  static getActiveTitleUrl(id: string): [title: string, icon: string] | undefined {
    const row = DataManager.getData('ActiveCfg', id)
    const url = (name = '') => RemoveLoadUtils.getImgUrl(name, '.png', IMG_URL_TYPE.ACTIVE_ICON)
    return row && [url(row.nameRes), url(row.nameIcon)]
  }

  static getOpenSvrActive(id: string): OpenSvrActiveRow | undefined {
    return DataManager.getData('OpenSvrActiveCfg', id)
  }
  static getOperaActiveById(id: string): OperaActiveRow | undefined {
    return DataManager.getData('OperaActiveCfg', id)
  }
  static getOperaActive(): readonly OperaActiveRow[] {
    return rows('OperaActiveCfg')
  }
  /** Those of a group that concern this server. */
  static getOpenSvrByHdId(hdId: string): OpenSvrActiveRow[] {
    const now = ServerTimeUtils.svrCurTime
    return rows('OpenSvrActiveCfg').filter(row => row.hdId === hdId && concerns(row, serverAge(), now))
  }

  /** The rewards of an activity by their place, or one of them. */
  static getOpenSvrSubActive(activityId: string): SubActiveRow[]
  static getOpenSvrSubActive(activityId: string, subId: string): SubActiveRow | null
  static getOpenSvrSubActive(activityId: string, subId?: string): SubActiveRow[] | SubActiveRow | null {
    const all = [...rows('OpenSvrSubActiveCfg'), ...rows('OperaSubActiveCfg')]
    return subId ? one(all, activityId, subId) : of(all, activityId)
  }
  /** The same, of activities that come by the server's word alone. */
  static getOperaSubActive(activityId: string): SubActiveRow[]
  static getOperaSubActive(activityId: string, subId: string): SubActiveRow | null
  static getOperaSubActive(activityId: string, subId?: string): SubActiveRow[] | SubActiveRow | null {
    const all = rows('OperaSubActiveCfg')
    return subId ? one(all, activityId, subId) : of(all, activityId)
  }
}

const one = (all: readonly SubActiveRow[], pid: string, id: string): SubActiveRow | null =>
  all.find(row => row.pid === pid && row.id === id) ?? null
const of = (all: readonly SubActiveRow[], pid: string): SubActiveRow[] =>
  all.filter(row => row.pid === pid).sort((a, b) => (a.index ?? 0) - (b.index ?? 0))

export function serverAge(): ServerAge {
  const isMerged = ServerTimeUtils.mergerServerTime > 0 && ServerTimeUtils.getMergerServerDay() > 0
  return { opened: ServerTimeUtils.openServerTime, merged: isMerged ? ServerTimeUtils.mergerServerTime : 0 }
}

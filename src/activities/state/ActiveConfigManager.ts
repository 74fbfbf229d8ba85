import { DataManager } from '../../config/DataManager'
import { IMG_URL_TYPE, RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Pfconst } from '../../platform/channel/Pfconst'
import { PfManger } from '../../platform/channel/PfManger'
import { getActivitysByShow } from '../links/shownGames'
import type { GameActivityRow, OpenSvrActiveRow, OperaActiveRow, SubActiveRow } from '../tables'
import { isForServer, type ServerAge } from './windows'

/** The id under which all debug editions have their rows. */
const DEBUG_EDITION = 'test'

/** Finds the table rows of activities. */
export class ActiveConfigManager {
  /** A game with fixed hours, with the values of this edition. */
  static getGameActivityById(id: string): GameActivityRow | undefined {
    const edition = PfManger.isDebugPlat ? DEBUG_EDITION : Pfconst.pid
    const rowOfEdition = rows('ActivePlatfromCfg').find(row => row.pid === edition && row.id === id)
    return rowOfEdition ?? DataManager.getData('ActiveCfg', id)
  }
  /** The games that aren't hidden. */
  static getGameActivityByShow(): GameActivityRow[] {
    return getActivitysByShow()
  }
  /** The addresses of a game's title and icon. */
  static getActiveTitleUrl(id: string): [title: string, icon: string] | undefined {
    const row = DataManager.getData('ActiveCfg', id)
    const url = (name = '') => RemoveLoadUtils.getImgUrl(name, '.png', IMG_URL_TYPE.ACTIVE_ICON)
    return row && [url(row.nameRes), url(row.nameIcon)]
  }

  /** The row of an activity that runs by the age of the server, or by its dates. */
  static getOpenSvrActive(id: string): OpenSvrActiveRow | undefined {
    return DataManager.getData('OpenSvrActiveCfg', id)
  }
  /** The row of an activity that the server starts again and again. */
  static getOperaActiveById(id: string): OperaActiveRow | undefined {
    return DataManager.getData('OperaActiveCfg', id)
  }
  /** All activities that the server starts again and again. */
  static getOperaActive(): readonly OperaActiveRow[] {
    return rows('OperaActiveCfg')
  }
  /** The rows of a hall's activities that this server has now or later. */
  static getOpenSvrByHdId(hdId: string): OpenSvrActiveRow[] {
    const now = ServerTimeUtils.svrCurTime
    return rows('OpenSvrActiveCfg').filter(row => row.hdId === hdId && isForServer(row, serverAge(), now))
  }

  /** All rewards of an activity in their order, or a single one. Both tables of rewards are searched. */
  static getOpenSvrSubActive(activityId: string): SubActiveRow[]
  static getOpenSvrSubActive(activityId: string, subId: string): SubActiveRow | null
  static getOpenSvrSubActive(activityId: string, subId?: string): SubActiveRow[] | SubActiveRow | null {
    const all = [...rows('OpenSvrSubActiveCfg'), ...rows('OperaSubActiveCfg')]
    return subId ? findReward(all, activityId, subId) : rewardsOf(all, activityId)
  }
  /** The rewards, or a single one, of an activity that the server starts again and again (`OperaActiveCfg`). */
  static getOperaSubActive(activityId: string): SubActiveRow[]
  static getOperaSubActive(activityId: string, subId: string): SubActiveRow | null
  static getOperaSubActive(activityId: string, subId?: string): SubActiveRow[] | SubActiveRow | null {
    const all = rows('OperaSubActiveCfg')
    return subId ? findReward(all, activityId, subId) : rewardsOf(all, activityId)
  }
}

const findReward = (all: readonly SubActiveRow[], pid: string, id: string): SubActiveRow | null =>
  all.find(row => row.pid === pid && row.id === id) ?? null
const rewardsOf = (all: readonly SubActiveRow[], pid: string): SubActiveRow[] =>
  all.filter(row => row.pid === pid).sort((a, b) => (a.index ?? 0) - (b.index ?? 0))

/** When this server opened and was merged. `merged` is 0 until the day of the merge has come. */
export function serverAge(): ServerAge {
  const isMerged = ServerTimeUtils.mergerServerTime > 0 && ServerTimeUtils.getMergerServerDay() > 0
  return { opened: ServerTimeUtils.openServerTime, merged: isMerged ? ServerTimeUtils.mergerServerTime : 0 }
}

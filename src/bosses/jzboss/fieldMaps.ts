// The maps where field bosses are now, by their kind. Replies are kept for some seconds, so that windows can share
// them.
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { GameUtils } from '../../core/GameUtils'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { YWbossRow } from '../tables'
import { byAccess, hasClosed } from './groups'

/** Ms for which a reply counts as up to date. */
const FRESH_MS = 5_000

/** A map where field bosses of a kind live. */
export interface FieldMap {
  mapId: string
  /** How many of them are alive. */
  count: number
  /** Whether the player may go there. */
  isOpen: boolean
  /** The text that says what the player needs to go there. */
  rule: string
}
interface Answer {
  /** When it arrived, by the client's clock. */
  at: number
  maps: FieldMap[]
}
const answers = new Map<string, Answer>()
/** Forgets all replies; for tests. */
export const forget = (): void => answers.clear()

/** Whether a kind of boss lives on a map. */
const livesOn = (mapId: string, type: number): boolean =>
  DataManager.getData('MapCfg', mapId)?.monsterTypes?.includes(type) ?? false

/** Passes the maps of a kind of boss to `take`: at once if they are known, or else after asking the server. */
export function askMaps({ id, bosstype }: YWbossRow, take: (maps: FieldMap[]) => void): void {
  const cached = answers.get(id)
  if (cached && ServerTimeUtils.clientTime - cached.at <= FRESH_MS) {
    take(cached.maps)
    return
  }
  NetAPI.sendMsgCallBack(ProtoId.C_104, { type: bosstype }, (reply, result) => {
    if (result !== 0) return
    const maps = (reply?.list ?? [])
      .filter(map => livesOn(map.id, bosstype))
      .map(({ id: mapId, count }): FieldMap => {
        const rules = DataManager.getData('MapPublicCfg', mapId) && GameUtils.getMapJoinConditions(mapId)
        if (!rules) MyLog.error('map join conditions return null', mapId)
        return { mapId, count, isOpen: rules?.isOpen ?? false, rule: rules?.showTxt?.text1 ?? '' }
      })
      .sort(byAccess)
    answers.set(id, { at: ServerTimeUtils.clientTime, maps })
    take(maps)
  })
}

/** The maps that the player may see. With `isLocal`, maps that have closed and cross-server maps are left out. */
export const shownMaps = (maps: readonly FieldMap[], isLocal: boolean): FieldMap[] =>
  maps.filter(({ mapId }) => {
    const map = DataManager.getData('MapCfg', mapId)
    if (!map || !GameUtils.isShowBoss(map.checkShowjzboss)) return false
    return !isLocal || (!hasClosed(mapId) && map.iscross !== 1)
  })

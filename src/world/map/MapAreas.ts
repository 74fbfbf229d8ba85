import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { MsgManager } from '../../ui/notices/MsgManager'
import type { MapAreaRow } from '../tables'
import { CITY } from './mapIds'

/** The area of the campfire, inside another area of the city. For the server both are the outer one. */
const FIRE_AREA = 2
const AROUND_THE_FIRE = 1

/** Kinds of border events that show the player a message. */
const MESSAGE_KINDS = ['areasafe', 'areaWord']
/** A message that isn't shown, since a window of its own shows it. */
const SILENT = 'e_duoqi'

/** The area in which the player is, and the events at its border. */
export class MapAreas {
  /** The number of the area; -1 between two maps, and before the first one. */
  current = -1
  /** Whether players can't fight in the area. */
  isSafe = true
  /** The message of the last area that was entered. It is kept during a change of maps. */
  #lastMessage = ''

  onAreaChange(area: number, mayFight: boolean): void {
    const last = this.current
    if (area === last) return
    this.current = area
    this.isSafe = !mayFight
    const map = GameAPI.curMapId
    const isAtTheFire = map === CITY && (area === FIRE_AREA || last === FIRE_AREA)
    NetAPI.sendMsg(ProtoId.C_461, { area: isAtTheFire ? AROUND_THE_FIRE : area, map })
    if (isAtTheFire) return
    announceExit(rowOf(map, last))
    const next = rowOf(map, area)
    // a message isn't repeated if the next area, on this map or another one, has the same
    announceEntry(next, this.#lastMessage)
    this.#lastMessage = next?.enterPars ?? ''
    EventUtils.instance.emit(EventType.AREA_CHANGE, mayFight)
  }

  /** Starts the events for leaving the map. */
  changeAreaByLeaveMap(map: string): void {
    if (this.current > 0 && map) announceExit(rowOf(map, this.current))
    this.current = -1
  }
}

const rowOf = (map: string, area: number) => DataManager.getData('MapAreaCfg', `${map}_${area}`)

/** Starts the events for entering an area; `lastMessage` is the one that was shown last. */
function announceEntry(row: MapAreaRow | undefined, lastMessage: string): void {
  announce(row?.enterPro, row?.enterPars, lastMessage)
  announce(row?.validEventPro, row?.validEventPars)
}
function announceExit(row: MapAreaRow | undefined): void {
  announce(row?.exitPro, row?.exitPars)
  announce(row?.invalidEventPro, row?.invalidEventPars)
}

function announce(kind = '', event = '', lastMessage?: string): void {
  if (!kind || !event) return
  EventUtils.instance.emit(EventType.AREA_EVENT_CHANGE, event)
  if (event !== SILENT && event !== lastMessage && MESSAGE_KINDS.includes(kind)) MsgManager.showError(event)
}

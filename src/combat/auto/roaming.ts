// Where an automatic fight goes when no enemy is near: to the known places of monsters on the map, to a place that the
// server names, or to a random one.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { vipManager } from '../../needs/vipManager'
import { MOVE_TYPE } from '../../world/figures/CritterConst'
import { CritterUtils, type Point } from '../../world/figures/CritterUtils'
import { bestMatch, staysNear, WORTHY } from '../../world/figures/mapRelations'
import { MapLayer } from '../../world/map/MapLayer'
import type { CellPair, MapRow } from '../../world/tables'
import { SelfControl } from './SelfControl'

/** Maximum ms to wait for the server's answer. */
const ANSWER_TIMEOUT = 5000
/** Minimum distance in cells between the map's border and a random place. */
const BORDER = 2

const currentMapRow = () => DataManager.getData('MapCfg', GameAPI.curMapId)
const isSame = (a: Readonly<Point>, b: Readonly<Point>): boolean => a.x === b.x && a.y === b.y

/** Walks to a cell of this map, and continues the automatic fight there. */
export function roamTo({ x, y }: Readonly<Point>): void {
  const { self, curMapId } = GameAPI
  if (self && !isSame(self.getLogicPos(), { x, y }))
    SelfControl.getInstance().startAutoMove(curMapId, x, y, MOVE_TYPE.move_to_pos, { cmd: 'autofight' })
}

// ---- a tour of the map ----

/** The cell of the next wave of monsters, on maps where monsters come in waves. */
let nextWave: Readonly<Point> | null = null

/** Sets the cell of the next wave; null on maps without waves. */
export function setNextWave(place: Readonly<Point> | null): void {
  if (place === nextWave || (place && nextWave && isSame(nextWave, place))) return
  nextWave = place && { x: place.x, y: place.y }
  if (!nextWave) return
  // a player who is looking for monsters elsewhere turns back
  const isLooking = GameAPI.me.isAutoFighting && SelfControl.getInstance().needAutoMove
  if (isLooking && !staysNear()) roamTo(nextWave)
}

/** The places of monsters that match the player's level. Places of much weaker ones are left out. */
export function worthyPlaces({ hangupPoints, hangupLevels: monsterLevels }: MapRow): CellPair[] | undefined {
  // a copy, since a tour removes the places that it has visited
  if (!monsterLevels) return hangupPoints && [...hangupPoints]
  const best = bestMatch(monsterLevels)
  const isWorthy = (level = 0) => level <= best && level > best - WORTHY
  return hangupPoints?.filter((_, place) => isWorthy(monsterLevels[place]))
}

/** The place of the strongest monsters that match the player's level. */
export function bestPlace(map: string): CellPair | undefined {
  const row = DataManager.getData('MapCfg', map)
  return row && worthyPlaces(row)?.at(-1)
}

/** A tour of the places of monsters on the map, which visits each one once and then starts again. */
export class Tour {
  /** The places still to visit; undefined on maps without such places. */
  #left: CellPair[] | undefined

  begin(): void {
    const map = currentMapRow()
    if (map) this.#left = worthyPlaces(map)
  }
  /**
   * The next place, which is the nearest, in a list of one; null if the player has set his figure to stay where it is.
   */
  next(): [CellPair] | null {
    const { self } = GameAPI
    if (!self || !this.#left || staysNear()) return null
    // the next wave comes first; if nobody is there yet, the tour goes on
    if (nextWave && !isSame(nextWave, self.getLogicPos())) return [[nextWave.x, nextWave.y]]
    if (!this.#left.length) this.begin()
    const distance = ([x, y]: CellPair) => (x - self.logicX) ** 2 + (y - self.logicY) ** 2
    let nearest: CellPair | undefined
    for (const place of this.#left) if (!nearest || distance(place) < distance(nearest)) nearest = place
    if (!nearest) return null
    this.#left.splice(this.#left.indexOf(nearest), 1)
    return [nearest]
  }
}

// ---- random places ----

/** A random free cell of the map. If the chosen cell is blocked, the next free one towards the player. */
export function getRandomMovePos(): Point | null {
  const { self } = GameAPI
  const map = MapLayer.instance
  if (!self || !map) return null
  const randomIndex = (count: number) => BORDER + Math.floor(Math.random() * (count - 2 * BORDER))
  const cell = { x: randomIndex(map.cellCols), y: randomIndex(map.cellRows) }
  const dir = CritterUtils.getLogicPosDir(self.logicX, self.logicY, cell.x, cell.y)
  const far = Math.hypot(cell.x - self.logicX, cell.y - self.logicY)
  for (let back = 0; back < far; back++) {
    const backwards = -1
    const candidate = CritterUtils.getOffsetPosByDir(cell, dir, back, backwards)
    if (!map.getLogicBlock(candidate.x, candidate.y)) return candidate
  }
  return null
}

/** Walks to a random place, and returns false if there is none. */
function roamAnywhere(): boolean {
  const cell = getRandomMovePos()
  if (!cell || isSame(cell, GameAPI.self?.getLogicPos() ?? cell)) return false
  roamTo(cell)
  return true
}

/** Stands for a cell that isn't known, also in the server's answer. */
const NOWHERE: Readonly<Point> = { x: -1, y: -1 }

/** The request that asks the server for the nearest monsters, on maps where the whole map is hunting ground. */
export const search = {
  /** The client's time of the request; 0 once the server has answered, so that the next request can follow at once. */
  since: 0,
  /** The cell that the server named last. */
  last: NOWHERE,
}

/**
 * Asks the server where the nearest monsters are. While the player waits for the answer, he walks to random places.
 */
export function roamWholeMap(): void {
  if (!vipManager.checkPermission('AllMapHangUp')) return
  if (staysNear()) return
  const now = ServerTimeUtils.clientTime
  if (now - search.since > ANSWER_TIMEOUT) {
    search.since = now
    const request = { map: GameAPI.curMapId, from: GameAPI.self?.getLogicPos() ?? NOWHERE }
    NetAPI.sendMsgCallBack(ProtoId.C_38, null, (reply, result) => onFound(request, reply, result))
  } else {
    // he leaves the last named place, so the server may name it again
    search.last = NOWHERE
    roamAnywhere()
  }
}

function onFound(
  { map, from }: { map: string; from: Readonly<Point> },
  reply: Message<'NearestMonster'> | undefined,
  result: number,
): void {
  search.since = 0
  // the player may have stopped the fight or left the map meanwhile
  if (!GameAPI.me.isAutoFighting || GameAPI.curMapId !== map) return
  // the random walk during the wait ends here
  GameAPI.self?.notifyStopMove()
  const cell = { x: reply?.x ?? NOWHERE.x, y: reply?.y ?? NOWHERE.y }
  if (result !== 0 || cell.x === NOWHERE.x) roamAnywhere()
  else if (!isSame(cell, search.last)) {
    search.last = cell
    if (!isSame(cell, from)) roamTo(cell)
    // the server names the same place again, where he has found nobody
  } else if (roamAnywhere()) search.last = NOWHERE
}

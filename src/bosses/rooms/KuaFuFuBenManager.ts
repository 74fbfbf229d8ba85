import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { rows } from '../../core/rowQueries'
import type { KuaFuFuBenRow } from './tables'

type RoomInfo = Message<'KuaFuCopyRoom'>
/** A member of the player's room. */
export type Member = Message<'KuaFuCopyRoomMember'>
/** A room in the list. */
export type RoomEntry = Message<'KuaFuCopyRoomInfo'>
/**
 * The player's room as the server last sent it; empty before that. If he isn't in a room, it has only the `count` of
 * his prizes left today, and as `mapId` the dungeon of a room in which a friend of his is waiting, if there is one.
 */
type OwnRoom = Partial<RoomInfo>

/** The player's part in his room, on which the texts of its buttons depend. */
export enum kuaFuRoomStatus {
  NONE = 0,
  IS_LEADER = 1,
  UN_READY = 2,
  BEREADY = 3,
  FIGHTING = 4,
}
/** The `roomStatus` of a room whose party is in the dungeon. */
export const FIGHTS = 1
/** The `playerStatus` of a member who is ready. */
export const READY = 1

declare module '../../core/events' {
  interface Events {
    REFRESH_KUAFU_ROOM_INFO: []
    REFRESH_KUAFU_ROOM_LIST: []
  }
}

/** The rooms for dungeons (跨服副本), as the server last sent them. */
export class KuaFuFuBenManager {
  static readonly instance = new KuaFuFuBenManager()

  roomList: RoomEntry[] = []
  /** The player's own room; without a `roomId` he isn't in one. */
  roomInfo: OwnRoom = {}

  /** All dungeons, in the order of the window. */
  get mapData(): readonly KuaFuFuBenRow[] {
    return rows('KuaFuFuBenCfg')
  }
  getKuaFuConst(key: string) {
    return DataManager.getData('KuaFuFuBenConstCfg', key)
  }
  getMapNameById(mapId: string): string {
    return DataManager.getData('KuaFuFuBenCfg', mapId)?.name ?? ''
  }
  capacityOf(mapId: string): number {
    return DataManager.getData('KuaFuFuBenCfg', mapId)?.count ?? 0
  }

  getRoomBtnType(): kuaFuRoomStatus {
    const { roomId, roomStatus, leaderId, members = [] } = this.roomInfo
    if (!roomId) return kuaFuRoomStatus.NONE
    if (roomStatus === FIGHTS) return kuaFuRoomStatus.FIGHTING
    const { selfId: id } = GameAPI
    if (leaderId === id) return kuaFuRoomStatus.IS_LEADER
    const isReady = members.some(({ playerId, playerStatus }) => playerId === id && playerStatus === READY)
    return isReady ? kuaFuRoomStatus.BEREADY : kuaFuRoomStatus.UN_READY
  }

  isFull({ mapId, memberCount }: RoomEntry): boolean {
    return memberCount >= this.capacityOf(mapId)
  }
  /** The text that tells the player why he can't join a room. */
  hindranceOf(room: RoomEntry): string | undefined {
    if (this.isFull(room)) return '房间已满员'
    if (room.roomStatus === FIGHTS) return '当前房间正在战斗中'
    if (this.roomInfo.roomId) return '请先退出当前房间'
    return GameUtils.getJobAttack() < room.attack ? '当前攻击要求不满足' : undefined
  }

  setRoomList({ list }: Message<'KuaFuCopyRoomResponse'>): void {
    this.roomList = list
    EventUtils.instance.emit(EventType.REFRESH_KUAFU_ROOM_LIST)
  }
  setRoomInfo(room: RoomInfo): void {
    this.roomInfo = room
    EventUtils.instance.emit(EventType.REFRESH_KUAFU_ROOM_INFO)
  }
  quitRoom(): void {
    // only `count`, the prizes left today, doesn't depend on the room
    const { count } = this.roomInfo
    this.roomInfo = count === undefined ? {} : { count }
    EventUtils.instance.emit(EventType.REFRESH_KUAFU_ROOM_INFO)
  }
  /** Clears everything before another character signs in. */
  forget(): void {
    this.roomList = []
    this.roomInfo = {}
  }
}

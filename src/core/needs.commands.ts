// What command links do in the rooms above. Each slot bears the name of the class that fills it, each call the
// name of its operation.
import { need } from '../engine/needs'

/** A command that is kept to be run later, as on arrival. It stands for the list [cmd, pars, parsEx]. */
export interface CmdOption {
  cmd: string
  pars?: unknown
  parsEx?: unknown
}

export interface PopOptions {
  /** The key under which the player may silence the question. */
  check?: unknown
  okStr?: string
  cancelStr?: string
  buttonNum?: number
  showClose?: boolean
}

type Id = string | number

export const popManager = need('ui', {
  openPop: (
    _text: string,
    _sure: () => void,
    _cancel?: (() => void) | null,
    _options?: PopOptions,
  ): void => {},
})
export const mapManager = need('world', {
  enterMap: (_mapId: Id): void => {},
  fly2Npc: (_npcId: Id, _command?: unknown): void => {},
  flyByTransfer: (_transferId: Id): void => {},
})
export const selfControl = need('combat', {
  /** Coordinates may be texts of digits; `moveType` is a `MOVE_TYPE`. */
  startAutoMoveToMap: (
    _mapId: Id,
    _x: Id,
    _y: Id,
    _moveType: number,
    _arrival?: CmdOption | null,
    _transferId?: Id,
  ): void => {},
  stopAutoMove: (): void => {},
  startAutoFight: (): void => {},
})
export const taskManager = need('tasks', { doTaskById: (_taskId: Id): void => {} })
type Right = 'Recycle' | 'Storage' | 'AutoUseExp' | 'AutoDecompose' | 'AutoRecycle' | 'hunHuanMapDesc'
export const vipManager = need('shop', {
  /** Whether the player's VIP level has the right; for the maps that a soul ring opens, their text. */
  checkPermission: (_right: Right): boolean | string => false,
  /** The name of the lowest VIP level that has the right. */
  getPermissionWithMinLv: (_right: Right): string => '',
})

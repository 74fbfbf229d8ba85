/** What an entity's move speed is subtracted from to give the time of one step, in ms. */
export const PLAYER_MOVE_BASE = 520
export const PLAYER_MOVE_BASE2 = 440
export const MONSTER_MOVE_BASE = 510
/** The danger warning shows at this percentage of hit points. */
export const G_DANGER_HP = 20
export const DEFAULT_FRAME_RATE = 100
export const MONSTER_FRAME_RATE = 200
export const IS_LOCAL = false
export const TEXT_SCALE_OPEN = false

interface Size {
  width: number
  height: number
}

/** Flags of the running client and the measures of its view. */
export class ConfigAPI {
  /** The root of the remote model bundle, for editions that name none of their own. */
  static modelUrl = 'res'

  // the view, filled by the layout components
  static curViewSize: Size = { width: 0, height: 0 }
  static centerPos = { x: 0, y: 0 }
  static halfScreenWidth = 0
  static halfScreenHeight = 0
  static designInitSize: Size | null = null
  static ttfLabelScale = 1
  /** For hit tests of panels and tips. */
  static windowId = 0

  // the phone, told by its shell
  static mobileHeight = 0
  static statusBarDirection = ''
  static isEmulator = false

  static CELL_WIDTH = 50
  static CELL_HEIGHT = 34
  static CELL_HALF_WIDTH = 25
  static CELL_HALF_HEIGHT = 17

  // the pointer
  static MouseUIPos = { x: 0, y: 0, z: 0 }
  static mouseScenePos = { x: 0, y: 0 }
  /** A Ctrl key is held. */
  static isCtrlDown = false

  // the login
  static roleId = ''
  static roleList: unknown[] | null = null
  static isOpenInvite: boolean | null = null
  static inviteOpenDay = 0
  /** A character just made enters for the first time. */
  static IS_FIRST_ENTER = false
  /** The first map has finished loading. */
  static IS_ENTER_GAME = false
  /** No map change has happened yet. */
  static isFirstChangeMap = true

  static isInBackground = false
  /** The server time at the return to the foreground, 0 while away. */
  static bgToDeskTime = 0
  /** The connection dropped and waits to be taken up again. */
  static isReConnect = false

  /** The phone layout; the desktop layout otherwise. */
  static isMobile = true

  static myuuid = 100
  /** A number that no notice or tip of this run has had. */
  static get uid(): number {
    return ++ConfigAPI.myuuid
  }
}

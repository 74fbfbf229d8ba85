import type { ListedCharacter } from '../../protocol/codec'

/** The ms of a player's step, from which his move speed is subtracted. */
export const PLAYER_MOVE_BASE = 520
/** The same for players of the Drovan editions (`PfManger.isDrovan`), who walk faster. */
export const PLAYER_MOVE_BASE2 = 440
/** The same for monsters. */
export const MONSTER_MOVE_BASE = 510
/** The danger warning appears at this percentage of the player's hit points. */
export const G_DANGER_HP = 20

// nothing reads the four values below yet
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
  /** The root address of the model bundle, for editions that don't name one. */
  static modelUrl = 'res'

  // the size of the view, set by the layout components
  static curViewSize: Size = { width: 0, height: 0 }
  static centerPos = { x: 0, y: 0 }
  static halfScreenWidth = 0
  static halfScreenHeight = 0
  static designInitSize: Size | null = null
  /** Nothing uses it yet. */
  static ttfLabelScale = 1
  /** The id of the next window in hit tests of panels and tips. Nothing uses it yet. */
  static windowId = 0

  // the phone, as its shell reports it
  /** The size of the notch. */
  static mobileHeight = 0
  /** The side of the notch: "0" or "1" (`setNotchInsets` knows which is which), and '' while it is unknown. */
  static statusBarDirection = ''
  static isEmulator = false

  // the size of a map's cell in pixels
  static CELL_WIDTH = 50
  static CELL_HEIGHT = 34
  static CELL_HALF_WIDTH = 25
  static CELL_HALF_HEIGHT = 17

  // the pointer; nothing uses its two positions yet
  static MouseUIPos = { x: 0, y: 0, z: 0 }
  static mouseScenePos = { x: 0, y: 0 }
  /** Whether a Ctrl key is held. */
  static isCtrlDown = false

  // the login
  /** The id of the character with which the player enters the world. */
  static roleId = ''
  /** The account's characters; null until the server has sent them. */
  static roleList: ListedCharacter[] | null = null
  /** Whether new characters need an invitation code, after the day `inviteOpenDay` of the server. */
  static isOpenInvite: boolean | null = null
  static inviteOpenDay = 0
  /** Whether a newly created character enters the game for the first time. Nothing uses it yet. */
  static IS_FIRST_ENTER = false
  /** Whether the first map has finished loading. */
  static IS_ENTER_GAME = false
  /** Whether the first map still lacks its townspeople: they appear later there, so that the map loads faster. */
  static isFirstChangeMap = true

  /** Whether the page or app is hidden. */
  static isInBackground = false
  /** The server time at the return to the foreground; 0 while the game is in the background. Nothing reads it yet. */
  static bgToDeskTime = 0
  /** Whether the connection was lost, and no new one has opened yet. */
  static isReConnect = false

  /** Whether the phone layout is shown, rather than the desktop layout. */
  static isMobile = true

  static myuuid = 100
  /** A new number on each read, as the id of a notice or tip. */
  static get uid(): number {
    return ++ConfigAPI.myuuid
  }
}

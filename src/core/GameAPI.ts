import { ATT } from '../config/ATT'
import type { Tint } from '../engine/Skin'
import type { Character } from '../world/figures/Character'
import type { Pet } from '../world/figures/Pet'
import type { SelfData } from '../world/player/SelfData'
import { StringUtils } from './StringUtils'

const positiveOrZero = (level: number | null | undefined) => (level && level > 0 ? level : 0)

/** The state of the player who is signed in. */
export class GameAPI {
  /**
   * The player's record: null until he has signed in, then blank until he enters the world. Code that runs only there
   * uses `me`.
   */
  static selfData: SelfData | null = null
  /** The player's figure on the map. */
  static self: Character | null = null
  /** The player's partner (伙伴) on the map. */
  static selfPet: Pet | null = null
  /** The server's id for this instance of the current map. */
  static mapUuId = ''

  /** The look of paralysed figures. */
  static readonly maBiSpriteMaterial: Tint = { color: 0x9fb8ff }
  /** The look of petrified figures. */
  static readonly shiHuaSpriteMaterial: Tint = { gray: true }
  /** The look of the figure under the pointer. */
  static readonly SpriteHighLight: Tint = { bright: true }

  /** Whether other players and effects are hidden for now, because the frame rate was too low or the map asks for it. */
  static isSetAutoShield = false
  /** Whether the on-screen joystick is moving the player. */
  static isRockMove = false
  /** Seconds that the player was away, for `startReConnected`. Nothing measures them yet, so it stays 0. */
  static bgTime = 0
  /** Frames counted in the current second. When `UPDATE_FPS` is emitted, that second is complete. */
  static curFps = 60
  // the size of the stage in design units, for the picture behind the loading screen
  static UIRealyWidth = 0
  static UIRealyHeight = 0
  /**
   * On Drovan editions: for how many more boosts the streamers' window shows a message. At 0 they can still give some.
   */
  static DROVAN_COUNT = 20

  /** The player's record, for code that runs only while he is in the world. */
  static get me(): SelfData {
    if (!GameAPI.selfData) throw new Error('no player is signed in yet')
    return GameAPI.selfData
  }
  /** The id of the player's character; empty before he has chosen one. */
  static get selfId(): string {
    return GameAPI.selfData?.id ?? ''
  }
  /** The id of the current map; empty before the first one. */
  static get curMapId(): string {
    return GameAPI.selfData?.curMapId ?? ''
  }
  static get selfName(): string {
    return GameAPI.selfData?.realName ?? ''
  }

  // ---- levels of tracks ----

  /** The level of ascension (飞升). */
  static get feishengLv(): number {
    return positiveOrZero(GameAPI.selfData?.verediInfo?.vereDiFlyUpLevel)
  }
  /** The land of gods and demons (神魔) that the player has reached; 0 before the first. */
  static get verediLv(): number {
    return positiveOrZero(GameAPI.selfData?.verediInfo?.vereDiLevel)
  }
  /** The level of hidden weapons (暗器). */
  static get anqiLv(): number {
    return positiveOrZero(GameAPI.selfData?.verediInfo?.hiddenWeaponId)
  }
  /** The level of spirit treasures (灵宝). */
  static get lingBaoLv(): number {
    return positiveOrZero(GameAPI.selfData?.lingBaoLv)
  }
  static get hasGuild(): boolean {
    return StringUtils.isNotEmpty(GameAPI.getPlayerValue<string>(ATT.net_guild_id))
  }

  /** An attribute of the player. Most are numbers; for the others give the type. */
  static getPlayerValue<T = number>(att: ATT): T | undefined {
    return GameAPI.selfData?.critterData?.getValue(att) as T | undefined
  }
  /** An attribute of the player as a number, 0 while it is unknown. */
  static numberOf(att: ATT): number {
    return Number(GameAPI.getPlayerValue(att)) || 0
  }
  /** Changes an attribute of the player on the client only. */
  static setPlayerValue(att: ATT, value: unknown): void {
    GameAPI.selfData?.critterData?.setValue(att, value)
  }
}

import { ATT } from '../config/ATT'
import type { Tint } from '../engine/Skin'
import type { Character } from '../world/figures/Character'
import type { Pet } from '../world/figures/Pet'
import type { SelfData } from '../world/player/SelfData'
import { StringUtils } from './StringUtils'

const positive = (level: number | null | undefined) => (level && level > 0 ? level : 0)

/** The player's own state of the current login. */
export class GameAPI {
  /** Null until the player has signed in, then blank until he enters the world. Code that runs only there asks for `me`. */
  static selfData: SelfData | null = null
  /** The player's entity on the map. */
  static self: Character | null = null
  static selfPet: Pet | null = null
  /** The server's instance id of the current map. */
  static mapUuId = ''

  // how figures look that are paralysed, petrified, or under the pointer
  static readonly maBiSpriteMaterial: Tint = { color: 0x9fb8ff }
  static readonly shiHuaSpriteMaterial: Tint = { gray: true }
  static readonly SpriteHighLight: Tint = { bright: true }

  /** The display settings are lowered for the moment, because frames came too slowly. */
  static isSetAutoShield = false
  /** The on-screen joystick moves the player. */
  static isRockMove = false
  static bgTime = 0
  /** Frames counted in the current second. */
  static curFps = 60
  static UIRealyWidth = 0
  static UIRealyHeight = 0
  static DROVAN_COUNT = 20

  /** The player's own record, which everybody in the world has. */
  static get me(): SelfData {
    if (!GameAPI.selfData) throw new Error('nobody is in the world yet')
    return GameAPI.selfData
  }
  static get selfId(): string {
    return GameAPI.selfData?.id ?? ''
  }
  static get curMapId(): string {
    return GameAPI.selfData?.curMapId ?? ''
  }
  static get selfName(): string {
    return GameAPI.selfData?.realName ?? ''
  }

  static get feishengLv(): number {
    return positive(GameAPI.selfData?.verediInfo?.vereDiFlyUpLevel)
  }
  static get verediLv(): number {
    return positive(GameAPI.selfData?.verediInfo?.vereDiLevel)
  }
  static get anqiLv(): number {
    return positive(GameAPI.selfData?.verediInfo?.hiddenWeaponId)
  }
  static get lingBaoLv(): number {
    return positive(GameAPI.selfData?.lingBaoLv)
  }
  static get hasGuild(): boolean {
    return StringUtils.isNotEmpty(GameAPI.getPlayerValue<string>(ATT.net_guild_id))
  }

  /** Most attributes are numbers; name the type of the others. */
  static getPlayerValue<T = number>(att: ATT): T | undefined {
    return GameAPI.selfData?.critterData?.getValue(att) as T | undefined
  }
  /** 0 as long as it isn't known. */
  static numberOf(att: ATT): number {
    return Number(GameAPI.getPlayerValue(att)) || 0
  }
  static setPlayerValue(att: ATT, value: unknown): void {
    GameAPI.selfData?.critterData?.setValue(att, value)
  }
}

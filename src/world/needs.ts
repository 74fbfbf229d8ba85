// What the world asks of the rooms above. Each slot bears the name of the class that fills it, each call the name
// of its operation. What the rooms below ask of them already, as `selfControl.clearTarget`, is asked through their
// slots; what single figures ask stands in `needs.entities.ts`.
import type { Int3IdMsg, JuBaoResponse, LieMingBuilder } from '../../protocol/codec'
import type { SkillEffectPars } from '../combat/tables'
import type { SDK_COMMIT_USERINFO_NODE } from '../config/enums'
import { need } from '../engine/needs'
import type { EquipRow, ItemRow } from '../items/tables'
import type { CritterBase } from './CritterBase'
import type { Follower } from './Follower'

type Id = string | number

export const pfManger = need('platform', {
  /** Tells the channel of a moment in the player's life. */
  sendActionNode: (_moment: SDK_COMMIT_USERINFO_NODE): void => {},
})

// ---- items ----

export const itemManager = need('items', {
  /** The row of an item or a piece of equipment. */
  getCfgById: (_id: Id): ItemRow | EquipRow | undefined => undefined,
  getItemName: (id: Id): string => String(id),
  getItemColor: (_id: Id): string => '',
  /** Offers what may be of use now: 1 after a new level, 2 on a new map. */
  checkItemUseByType: (_occasion: 1 | 2): void => {},
})

// ---- combat ----

/** The player's controller. */
export const selfControl = need('combat', {
  /** Makes the entity the player's target, as a tap on it does. */
  doCritterClick: (_critter: CritterBase): void => {},
  stopAutoFight: (): void => {},
  /** The player has arrived on another map. */
  mapChanged: (): void => {},
})
export const skillControl = need('combat', {
  breakSkill: (): void => {},
  breakCollect: (): void => {},
  playSkillEffect: (
    _effects: readonly SkillEffectPars[],
    _owner: CritterBase,
    _dir: number,
    _x: number,
    _y: number,
  ): void => {},
  /** The player strikes faster or slower than before. */
  updatePublicSkillCd: (): void => {},
})
export const buffManager = need('combat', { hasBuff: (_id: string, _buff: string): boolean => false })
export const pickManager = need('combat', {
  /** The drop is no longer there to be picked up. */
  remNeedPickItemById: (_id: string): void => {},
})
export const petPickManager = need('combat', {
  /** The player's own pet has come. */
  addPickPet: (_pet: Follower, _picks: boolean): void => {},
  /** Without an id the pet of the player, whichever it is. */
  removePickPet: (_id?: string): void => {},
  updateMoveSpeed: (): void => {},
})

// ---- hud ----

export const sysOpenManager = need('hud', {
  triggerByLv: (_level: number): void => {},
  triggerByGm: (_gm: number): void => {},
  triggerByVipLv: (_level: number): void => {},
  triggerBySpecial: (): void => {},
  triggerByZsLevel: (): void => {},
  triggerByRMBLevel: (): void => {},
  triggerByOpenEquip: (): void => {},
})
export const redPointManager = need('hud', {
  checkSMBaoJian: (): void => {},
  checkLieMingCanUpgrade: (): void => {},
  checkTovrelXingyunxingRed: (): void => {},
  checkShengShouCanLevelUp: (): void => {},
})

// ---- shop ----

export const juBaoPenManager = need('shop', { setJubaoData: (_bowl: JuBaoResponse | null): void => {} })

// ---- arenas ----

export const battleManager = need('pvp', {
  /** The windows of the arenas close on the way into a map. */
  intoMapCleanPanel: (): void => {},
  /** Lives left in a ranked fight; nothing outside of one. */
  lifeCount: (): number | undefined => undefined,
})

// ---- growth and looks ----

export const wingAndFaBaoManager = need('character', {
  /** The model of a look: kind 1 is a tier, 2 a skin. */
  getCfgHuanHuaRes: (_kind: number, _id: number, _isWing: boolean): number => 0,
  /** Sets the bonds of the player's record, those that are not there yet too. */
  intWingFettersList: (_bonds: Int3IdMsg[]): void => {},
  intFabaoFettersList: (_bonds: Int3IdMsg[]): void => {},
})
export const lieMingManager = need('cultivation', {
  setPlayerLeiMingDate: (_destiny: LieMingBuilder | null): void => {},
  /** Crystals and experience, as `_chip` and `_exp` of the player's destiny. */
  setData: (_field: '_chip' | '_exp', _value: number): void => {},
})

// ---- friends, team, guild ----

export const socialManager = need('social', {
  updateFriendName: (_id: string, _name: string): void => {},
  updateTeamPlayerName: (_id: string, _name: string): void => {},
  updateFriendGuildName: (_id: string, _guild: string): void => {},
  updateTeamPlayerGuildName: (_id: string, _guild: string): void => {},
})
export const familyManager = need('social', {
  /** The player's points in the guild's store. */
  setStoreScore: (_score: number): void => {},
})

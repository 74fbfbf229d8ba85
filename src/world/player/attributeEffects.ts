// The effects of changed attributes: for every figure, for the player only, or for other figures only. The figure and
// its name plate are updated afterwards, whatever has changed.
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { PK_RELATION, SDK_COMMIT_USERINFO_NODE } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { itemManager } from '../../needs/itemManager'
import { petPickManager } from '../../needs/petPickManager'
import { pfManger } from '../../needs/pfManger'
import { selfControl } from '../../needs/selfControl'
import { skillControl } from '../../needs/skillControl'
import { sysOpenManager } from '../../needs/sysOpenManager'
import type { Critter } from '../figures/Critter'
import { CritterType } from '../figures/CritterConst'
import { CritterManager } from '../figures/CritterManager'
import EffectConst from '../figures/EffectConst'
import { matchStealth, updateHunHuanEffect } from '../figures/mapLooks'
import { changeSides, updateAroundPKRelation, updatePkRelation } from '../figures/mapRelations'

export interface Change {
  figure: Critter
  id: string
  att: ATT
  newValue: unknown
  oldValue: unknown
}
type Effects = Partial<Record<ATT, (change: Change) => void>>

declare module '../../core/feature' {
  interface Feature {
    /** The effects of changed attributes: for every figure, for the player only, for other figures only. */
    attributes?: { readonly all?: Effects; readonly own?: Effects; readonly others?: Effects }
  }
}

const bus = EventUtils.instance
const emitter = (event: EventType) => () => bus.emit(event)

// ---- levels ----

/** Ms for which the light of a new level is visible, and seconds until the next one may appear. */
const LIGHT = 1000
const LIGHT_PAUSE = 2
/** The depth of the light, in front of the body. */
const IN_FRONT = 101
/** The most new levels at once that features are informed about. */
const MOST_LEVELS = 1000

/** The occasion on which some items of the bag are offered again: the player has reached a level. */
const ON_NEW_LEVEL = 1

/** Whether a light was shown just now: after a fight many players reach a level together, and one light is enough. */
let isPlayedLevelUp = false

function playLevelUp(figure: Critter): void {
  if (isPlayedLevelUp) return
  isPlayedLevelUp = true
  TimeManager.doOnce(() => (isPlayedLevelUp = false), LIGHT_PAUSE)
  figure.addEffect('levelup', EffectConst.LEVEL_UP, IN_FRONT, 1, LIGHT)
}

/** Sets the player's level, and informs the features that open at it. */
export function changeLevel(level: number, last: number): void {
  const { me } = GameAPI
  me.level = level
  me.roleLevelUpTime = ServerTimeUtils.getSvrTime()
  // some features only react to their exact level, so none may be left out
  const gained = Math.min(Math.max(1, level - last), MOST_LEVELS)
  for (let left = gained - 1; left >= 0; left--) sysOpenManager.triggerByLv(level - left)
  itemManager.checkItemUseByType(ON_NEW_LEVEL)
  bus.emit(EventType.LEVEL_CHANGE, last, level)
}

// ---- names ----

/** Changes the player's name, which includes the server's prefix. */
export function setName(name: string): void {
  GameAPI.me.setFullName(name)
  bus.emit(EventType.NAME_CHANGE)
}

/** Renames the pets of a player, whose names include his. */
export function updateFollowersName(owner: string, name: string): void {
  for (const pet of CritterManager.instance.getCritterByType(CritterType.FOLLOWER)) {
    const data = pet.getData()
    const row = DataManager.getData('FashionPetCfg', data.getString(ATT.net_template_id))
    if (row && data.getString(ATT.net_owner_id) === owner)
      pet.setAttValue(ATT.net_name, `${name}的${row.name}`)
  }
}
/** Renames the player's partner. */
export function updatePetName(owner: string, name: string): void {
  if (owner === GameAPI.selfId) GameAPI.selfPet?.setAttValue(ATT.net_name, `${name}的伙伴`)
}

// ---- effects for every figure ----

export const forAll: Effects = {
  [ATT.net_level]: ({ figure }) => playLevelUp(figure),
  [ATT.attr_todayrecharge_rmb]: () => sysOpenManager.triggerBySpecial(),
  [ATT.attr_hunhuan_lv]: ({ figure }) => {
    updateHunHuanEffect(figure)
    // a soul ring can give the right to a faster pet, as a VIP level can
    petPickManager.updateMoveSpeed()
  },
  [ATT.packageExpand]: emitter(EventType.PACKAGE_EXPAND),
  [ATT.storeExpand]: emitter(EventType.STORE_EXPAND),
  // the server's level and the floor in the tower are kept with the player, whichever figure the message is about
  [ATT.server_lv]: ({ newValue }) => GameAPI.setPlayerValue(ATT.server_lv, newValue),
  [ATT.attr_tower_floor]: ({ newValue }) => {
    GameAPI.setPlayerValue(ATT.attr_tower_floor, newValue)
    bus.emit(EventType.TIANGUAN_REFRESH)
  },
  [ATT.attr_yinshen]: ({ id }) => matchStealth(id),
}

// ---- effects for the player ----

type Mirror =
  | ('money' | 'bindMoney' | 'gold' | 'bindGold' | 'honour')
  | ('gm' | 'zsLevel' | 'attackSpeed' | 'packExpand' | 'storeExpand')

/** Fields of `SelfData` that always have the value of an attribute. */
export const mirrors: Partial<Record<ATT, Mirror>> = {
  [ATT.attr_money]: 'money',
  [ATT.attr_bind_money]: 'bindMoney',
  [ATT.attr_gold]: 'gold',
  [ATT.attr_bind_gold]: 'bindGold',
  [ATT.attr_honour]: 'honour',
  [ATT.net_gm]: 'gm',
  [ATT.net_zslevel]: 'zsLevel',
  [ATT.attr_AtkSpeed]: 'attackSpeed',
  [ATT.packageExpand]: 'packExpand',
  [ATT.storeExpand]: 'storeExpand',
}

const openEquipment = () => sysOpenManager.triggerByOpenEquip()

export const forPlayer: Effects = {
  [ATT.net_name]: ({ id, newValue }) => {
    setName(String(newValue))
    updateFollowersName(id, GameAPI.selfName)
    updatePetName(id, GameAPI.selfName)
  },
  [ATT.net_level]: ({ newValue, oldValue }) => {
    changeLevel(Number(newValue), Number(oldValue))
    // the player may no longer be a beginner, and then has enemies
    updateAroundPKRelation()
    pfManger.sendActionNode(SDK_COMMIT_USERINFO_NODE.ROLE_LEVEL_UP)
    AudioManager.playSound(SoundName.levelup)
  },
  [ATT.net_group]: changeSides,
  [ATT.net_guild_id]: changeSides,
  [ATT.net_teamid]: updateAroundPKRelation,
  [ATT.attr_ZRMB]: () => sysOpenManager.triggerByRMBLevel(),
  [ATT.net_gm]: ({ newValue }) => sysOpenManager.triggerByGm(Number(newValue)),
  [ATT.attr_AtkSpeed]: () => skillControl.updatePublicSkillCd(),
  [ATT.net_vip]({ newValue }) {
    sysOpenManager.triggerByVipLv(Number(newValue))
    petPickManager.updateMoveSpeed()
  },
  // the pets of members are faster
  [ATT.attr_zuanshi_vip]: () => petPickManager.updateMoveSpeed(),
  [ATT.net_zslevel]: () => {
    sysOpenManager.triggerByZsLevel()
    AudioManager.playSound(SoundName.levelup)
  },
  // when the coupon for sponsorship (赞助) changes, the systems of the player's level are checked again, as if it were new
  [ATT.zanZhuDiscountTime]: () => sysOpenManager.triggerByLv(GameAPI.me.level),
  [ATT.wuShengOpen]: openEquipment,
  [ATT.shengShouOpen]: openEquipment,
  [ATT.shenShiOpen]: openEquipment,
  [ATT.autoRecycleSetting]: ({ newValue }) => UserConfigManager.setConfig(UserConst.autoRecycle, newValue),
  [ATT.tongtianta_day_reward_status]: ({ newValue }) => {
    const tower = GameAPI.me.tongtiantaInfo
    if (tower) tower.status = Number(newValue)
  },
}

// ---- effects for other figures ----

/** Updates whether another player is an enemy, which depends on his attributes. */
function updateRelation({ figure }: Change): void {
  if (figure.type === CritterType.PLAYER) updatePkRelation(figure.getData())
}

export const forOthers: Effects = {
  [ATT.net_level]: updateRelation,
  [ATT.net_guild_id]: updateRelation,
  [ATT.net_teamid]: updateRelation,
  [ATT.net_pkvalue]: updateRelation,
  [ATT.net_chengMing]: updateRelation,
  [ATT.net_name]: ({ id, newValue }) => {
    const newName = GameUtils.getRealName(String(newValue))
    updateFollowersName(id, newName)
    bus.emit(EventType.OTHER_NAME_CHANGED, { id, newName })
  },
  // monsters have sides too
  [ATT.net_group]: ({ figure }) => void updatePkRelation(figure.getData()),
  /** Becoming invisible, or visible again. */
  [ATT.attr_yinshen]: ({ figure, id, newValue }) => {
    const data = figure.getData()
    if (newValue === 1) {
      if (id === GameAPI.me.targetId) selfControl.clearTarget()
      bus.emit(EventType.REMOVE_ENEMY, id)
    } else if (data.getNumber(ATT.net_pk_relation) === PK_RELATION.ENEMY) bus.emit(EventType.ADD_ENEMY, data)
  },
}

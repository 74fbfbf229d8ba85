// What a new value of an attribute sets off: for its owner, for the player only, or for others only.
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
    /** What a new value of an attribute sets off: for its owner, for the player only, for others only. */
    attributes?: { readonly all?: Effects; readonly own?: Effects; readonly others?: Effects }
  }
}

const bus = EventUtils.instance
const tell = (event: EventType) => () => bus.emit(event)

// ---- levels ----

/** Milliseconds that the light of a new level shows, seconds until the next one may. */
const LIGHT = 1000
const LIGHT_PAUSE = 2
const MOST_LEVELS = 1000

/** Many rise at once after a fight: one light is enough. */
let isPlayedLevelUp = false

function playLevelUp(figure: Critter): void {
  if (isPlayedLevelUp) return
  isPlayedLevelUp = true
  TimeManager.doOnce(() => (isPlayedLevelUp = false), LIGHT_PAUSE)
  figure.addEffect('levelup', EffectConst.LEVEL_UP, 101, 1, LIGHT)
}

export function changeLevel(level: number, last: number): void {
  const { me } = GameAPI
  me.level = level
  me.roleLevelUpTime = ServerTimeUtils.getSvrTime()
  // features wait for their very level, so none is passed over; nobody rises further than this at once
  const gained = Math.min(Math.max(1, level - last), MOST_LEVELS)
  for (let left = gained - 1; left >= 0; left--) sysOpenManager.triggerByLv(level - left)
  itemManager.checkItemUseByType(1)
  bus.emit(EventType.LEVEL_CHANGE, last, level)
}

// ---- names ----

/** The player has another name, given with the server's prefix. */
export function setName(name: string): void {
  GameAPI.me.setFullName(name)
  bus.emit(EventType.NAME_CHANGE)
}

/** Pets that follow a player are called after their owner. */
export function updateFollowersName(owner: string, name: string): void {
  for (const pet of CritterManager.instance.getCritterByType(CritterType.FOLLOWER)) {
    const bag = pet.getData()
    const row = DataManager.getData('FashionPetCfg', bag.getString(ATT.net_template_id))
    if (row && bag.getString(ATT.net_owner_id) === owner)
      pet.setAttValue(ATT.net_name, `${name}的${row.name}`)
  }
}
export function updatePetName(owner: string, name: string): void {
  if (owner === GameAPI.selfId) GameAPI.selfPet?.setAttValue(ATT.net_name, `${name}的伙伴`)
}

// ---- its owner ----

export const ofAnybody: Effects = {
  [ATT.net_level]: ({ figure }) => playLevelUp(figure),
  [ATT.attr_todayrecharge_rmb]: () => sysOpenManager.triggerBySpecial(),
  [ATT.server_lv]: ({ newValue }) => GameAPI.setPlayerValue(ATT.server_lv, newValue),
  [ATT.attr_hunhuan_lv]: ({ figure }) => {
    updateHunHuanEffect(figure)
    petPickManager.updateMoveSpeed()
  },
  [ATT.packageExpand]: tell(EventType.PACKAGE_EXPAND),
  [ATT.storeExpand]: tell(EventType.STORE_EXPAND),
  [ATT.attr_tower_floor]: ({ newValue }) => {
    GameAPI.setPlayerValue(ATT.attr_tower_floor, newValue)
    bus.emit(EventType.TIANGUAN_REFRESH)
  },
  [ATT.attr_yinshen]: ({ id }) => matchStealth(id),
  // the plate over the head shows them at once
  [ATT.net_fenghao_lv]: refresh,
  [ATT.net_veredi_lv]: refresh,
}

function refresh({ figure, att, newValue, oldValue }: Change): void {
  figure.updateAttValue(att, newValue, oldValue)
}

// ---- the player ----

type Mirror =
  | ('money' | 'bindMoney' | 'gold' | 'bindGold' | 'honour')
  | ('gm' | 'zsLevel' | 'attackSpeed' | 'packExpand' | 'storeExpand')

/** The fields of the player's record that follow an attribute. */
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

const newEquipment = () => sysOpenManager.triggerByOpenEquip()

export const ofPlayer: Effects = {
  [ATT.net_name]: ({ id, newValue }) => {
    setName(String(newValue))
    updateFollowersName(id, GameAPI.selfName)
    updatePetName(id, GameAPI.selfName)
  },
  [ATT.net_level]: ({ newValue, oldValue }) => {
    changeLevel(Number(newValue), Number(oldValue))
    // beginners have no enemies
    updateAroundPKRelation()
    pfManger.sendActionNode(SDK_COMMIT_USERINFO_NODE.ROLE_LEVEL_UP)
    AudioManager.playSound(SoundName.levelup)
  },
  [ATT.net_group]: change => {
    changeSides()
    refresh(change)
  },
  [ATT.net_guild_id]: changeSides,
  [ATT.net_teamid]: updateAroundPKRelation,
  [ATT.attr_ZRMB]: () => sysOpenManager.triggerByRMBLevel(),
  [ATT.net_gm]: ({ newValue }) => sysOpenManager.triggerByGm(Number(newValue)),
  [ATT.attr_AtkSpeed]: () => skillControl.updatePublicSkillCd(),
  [ATT.net_vip]({ newValue }) {
    sysOpenManager.triggerByVipLv(Number(newValue))
    petPickManager.updateMoveSpeed()
  },
  // members' pets are faster
  [ATT.attr_zuanshi_vip]: () => petPickManager.updateMoveSpeed(),
  [ATT.net_zslevel]: () => {
    sysOpenManager.triggerByZsLevel()
    AudioManager.playSound(SoundName.levelup)
  },
  [ATT.zanZhuDiscountTime]: () => sysOpenManager.triggerByLv(GameAPI.me.level),
  [ATT.wuShengOpen]: newEquipment,
  [ATT.shengShouOpen]: newEquipment,
  [ATT.shenShiOpen]: newEquipment,
  [ATT.autoRecycleSetting]: ({ newValue }) => UserConfigManager.setConfig(UserConst.autoRecycle, newValue),
  [ATT.tongtianta_day_reward_status]: ({ newValue }) => {
    const tower = GameAPI.me.tongtiantaInfo
    if (tower) tower.status = Number(newValue)
  },
}

// ---- others ----

/** Who is an enemy depends on what they are and have done. */
function relate({ figure }: Change): void {
  if (figure.type === CritterType.PLAYER) updatePkRelation(figure.getData())
}

export const ofOthers: Effects = {
  [ATT.net_level]: relate,
  [ATT.net_guild_id]: relate,
  [ATT.net_teamid]: relate,
  [ATT.net_pkvalue]: relate,
  [ATT.net_chengMing]: relate,
  [ATT.net_name]: ({ id, newValue }) => {
    const newName = GameUtils.getRealName(String(newValue))
    updateFollowersName(id, newName)
    bus.emit(EventType.OTHER_NAME_CHANGED, { id, newName })
  },
  [ATT.net_group]: change => {
    if (!updatePkRelation(change.figure.getData())) refresh(change)
  },
  /** Hidden, or in sight again. */
  [ATT.attr_yinshen]: ({ figure, id, newValue }) => {
    const bag = figure.getData()
    if (newValue === 1) {
      if (id === GameAPI.me.targetId) selfControl.clearTarget()
      bus.emit(EventType.REMOVE_ENEMY, id)
    } else if (bag.getNumber(ATT.net_pk_relation) === PK_RELATION.ENEMY) bus.emit(EventType.ADD_ENEMY, bag)
  },
}

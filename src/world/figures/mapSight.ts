// Adds players, monsters and things to collect as the server shows them, and removes figures that are out of sight.
import type {
  EyeMonster,
  EyePlayer,
  InitEyeMonster,
  InitEyePlayer,
  NoticeMultipleToLeaveResp,
} from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { PK_RELATION } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { MyLog } from '../../core/MyLog'
import { guard } from '../../engine/faults'
import { buffManager } from '../../needs/buffManager'
import { petPickManager } from '../../needs/petPickManager'
import { pickManager } from '../../needs/pickManager'
import { selfControl } from '../../needs/selfControl'
import { skillControl } from '../../needs/skillControl'
import { MapControl } from '../map/MapControl'
import { BATTLE_MAP } from '../map/mapIds'
import { CritterNetDataManager } from '../player/CritterNetDataManager'
import type { CollectRow, MonsterRow } from '../tables'
import type { Critter } from './Critter'
import { ALTAR, BOSS, CritterType, FLAG, RARE_BOSS, SUMMONED } from './CritterConst'
import { type CritterData, dataOf, write } from './CritterData'
import { CritterManager } from './CritterManager'
import { CritterUtils } from './CritterUtils'
import { modelOfLook } from './lookModels'
import type { Monster } from './Monster'
import {
  canBeSimple,
  hidesPlayer,
  isSettingOn,
  matchStealth,
  SIMPLE_MONSTER,
  showMapTitle,
  showsMapTitles,
  updateCritterModel,
  updateHunHuanEffect,
} from './mapLooks'
import { getMonsterRelation, getPkRelation } from './mapRelations'

const bus = EventUtils.instance

/** The buff that makes a player invisible. */
const HIDDEN = 'DS_YinShen'

/** Shows all entries of a list. An entry that fails doesn't keep the others from being shown. */
export function showAll<T>(list: readonly T[], show: (entry: T) => void): void {
  for (const entry of list) guard(() => show(entry))
}

/** Adds a crowd, a few figures per frame. */
function addCrowd<T extends { id: string }>(list: readonly T[], show: (entry: T) => void): void {
  CritterManager.instance.bring(list.map(entry => [entry.id, () => show(entry)]))
}

// ---- players ----

export function addUsers({ chrList }: InitEyePlayer): void {
  addCrowd(chrList, addUser)
}

function addUser(message: EyePlayer): void {
  const { id, usedSkinId, sixTowerTitle } = message
  const data = CritterNetDataManager.createByEyeUser(message)
  const relation = getPkRelation(data)
  write(data, {
    [ATT.net_pk_relation]: relation,
    [ATT.net_hide]: hidesPlayer(relation),
    [ATT.net_wing_res]: modelOfLook('wing', message.wingHuanHuaType, message.wingHuanHuaId),
    [ATT.net_fabao_res]: modelOfLook('fabao', message.faBaoHuanHuaType, message.faBaoHuanHuaId),
    [ATT.net_clothespresstransform_res]:
      (usedSkinId && DataManager.getData('FashionTransfromCfg', usedSkinId)?.res) || 0,
    [ATT.net_mount_down_res]: 0,
    [ATT.net_mount_up_res]: 0,
    [ATT.map_show_title]: showsMapTitles(),
  })
  const player = CritterManager.instance.addCritter(id, data) as Critter
  buffManager.initBuff(id, message.buffers)
  updateCritterModel(data)
  updateHunHuanEffect(player)
  if (sixTowerTitle) showMapTitle(id, sixTowerTitle)
  if (buffManager.hasBuff(id, HIDDEN)) {
    player.setAttValue(ATT.attr_yinshen, true)
    matchStealth(id)
  } else if (relation === PK_RELATION.ENEMY) bus.emit(EventType.ADD_ENEMY, data)
}

// ---- monsters and things to collect ----

/** The `subType` of monsters in contests that belong to a player, and of those that are only scenery. */
const OWNED = 1012
const SCENERY = 1013
/** The `mainType` of things that a player collects by running into them, if collecting takes no time. */
const TOUCHED = [995, 10002]

export function addMonster({ chrList }: InitEyeMonster): void {
  addCrowd(chrList, showMonster)
}

function showMonster(entry: EyeMonster): void {
  const { id, templateId, pars, currentX, currentY } = entry
  // Some figures are only there for certain players. The ids are compared as a whole, since 11r7 contains 1r7.
  if (pars && !pars.split(/[^\w-]+/).includes(GameAPI.selfId)) return
  const known = CritterManager.instance.getCritter(id)
  if (known) {
    known.getData().setValue(ATT.net_can_relive, entry.canRelive !== 0)
    dealDuoQiZhanMonsterChange(known.getData(), entry)
    // otherwise the rest of its old way would lead it back
    known.cancleMoving()
    if (known.isMoving()) known.notifyStopMove(currentX, currentY)
    else known.setLogicPos(currentX, currentY)
    if (known.type === CritterType.MONSTER) continueWay(known as Monster, entry)
    return
  }
  const row = DataManager.getData('MonsterCfg', templateId)
  const collectable = DataManager.getData('CollectCfg', templateId)
  if (!row && !collectable) {
    MyLog.log('not exits monster:', templateId)
    return
  }
  const data = commonData(entry)
  if (row) describeMonster(data, row, entry)
  else if (collectable) describeCollectable(data, collectable)
  const monster = CritterManager.instance.addCritter(id, data)
  dealDuoQiZhanMonsterChange(data, entry)
  buffManager.initBuff(id, entry.buffers)
  // the player can also choose peaceful monsters and things to collect as targets
  if (!data.getBoolen(ATT.net_not_selected) || data.getNumber(ATT.net_pk_relation) === PK_RELATION.ENEMY)
    bus.emit(EventType.ADD_ENEMY, data)
  if (row) continueWay(monster as Monster, entry)
}

/** Makes a monster continue the way on which it came into sight. */
function continueWay(monster: Monster, { currentX, currentY, list }: EyeMonster): void {
  let [x, y] = [currentX, currentY]
  for (const point of list) {
    const steps = CritterUtils.stepsBetween(point, { x, y })
    monster.addWalkPath(CritterUtils.getLogicPosDir(x, y, point.x, point.y), steps)
    ;({ x, y } = point)
  }
}

const commonData = (entry: EyeMonster): CritterData =>
  dataOf({
    [ATT.net_chrId]: entry.id,
    [ATT.net_template_id]: entry.templateId,
    [ATT.net_x]: entry.currentX,
    [ATT.net_y]: entry.currentY,
    [ATT.net_dir]: entry.dir,
    [ATT.net_speed]: entry.moveSpeed / 100,
    [ATT.realMoveSpeed]: entry.realMoveSpeed,
    [ATT.net_hp]: entry.curHp,
    [ATT.net_maxhp]: entry.hp,
    [ATT.net_dead]: entry.death === 1,
    [ATT.net_can_relive]: entry.canRelive !== 0,
    [ATT.net_group]: entry.group,
    // the player or guild to whom it belongs
    [ATT.net_owner_id]: entry.targetId,
    [ATT.net_wing]: 0,
    [ATT.net_show_name]: true,
  })

function describeMonster(data: CritterData, row: MonsterRow, entry: EyeMonster): void {
  const isSimple = canBeSimple(row) && isSettingOn(UserConst.monsterSimple) && !GameUtils.isFireMap()
  write(data, {
    [ATT.net_type]: CritterType.MONSTER,
    [ATT.net_monster_type]: row.mainType,
    [ATT.net_monster_quality]: row.quality,
    [ATT.net_cloth]: isSimple ? SIMPLE_MONSTER : row.resId,
    [ATT.net_weapon]: row.weaponId ?? 0,
    [ATT.net_job]: row.profession ?? -1,
    [ATT.net_title]: row.title ?? '',
    [ATT.net_level]: entry.lv > 0 ? entry.lv : row.lv,
    [ATT.net_name]: nameOf(row, entry),
    [ATT.net_name_color]: row.nameColor ?? '',
    [ATT.net_boss_foot_effect]: row.footRes ?? 0,
    // monsters can't be collected
    [ATT.net_collecttime]: -1,
    [ATT.net_hide]: hidesBoss(row.quality),
    [ATT.net_disapear_time]: row.leftTimeStr ? entry.lefttime : 0,
  })
  data.setValue(ATT.net_pk_relation, getMonsterRelation(data))
  if (row.mainType === SUMMONED) {
    const hide = entry.targetId !== GameAPI.selfId && isSettingOn(UserConst.blockSummoner)
    write(data, { [ATT.net_hide]: hide, [ATT.net_block_shadow]: hide, [ATT.net_show_name]: !hide })
  } else if (row.subType === ALTAR) {
    const altar = DataManager.getData('JitanCfg', row.id)
    const isOurs = GameAPI.me.getNetString(ATT.net_guild_id) === entry.targetId
    write(data, {
      [ATT.net_hide]: false,
      [ATT.net_guild_name]: entry.targetName,
      [ATT.net_cloth]: (isOurs ? altar?.friend_res : altar?.enemy_res) ?? row.resId,
    })
  }
  const canBeSelected = row.mainType !== SUMMONED && row.subType !== SCENERY && row.needMouse !== 1
  if (!canBeSelected) data.setValue(ATT.net_not_selected, true)
}

function nameOf(row: MonsterRow, { name, monsterName, targetName }: EyeMonster): string {
  if (monsterName) return monsterName
  // the name plate adds the time that is left
  if (row.leftTimeStr) return row.leftTimeStr
  if (row.mainType === SUMMONED || row.subType === OWNED)
    return `${row.name}(${GameUtils.getRealName(targetName)})`
  // `name` only counts in ranked fights
  return (GameAPI.curMapId === BATTLE_MAP && name) || row.name
}

/** Whether the settings hide monsters of this quality. At the campfire they only hide rare bosses. */
function hidesBoss(quality: number): boolean {
  if (quality >= RARE_BOSS) return isSettingOn(UserConst.blockRareBoss)
  return quality === BOSS && isSettingOn(UserConst.blockBoss) && !GameUtils.isFireMap()
}

function describeCollectable(data: CritterData, row: CollectRow): void {
  // ms that collecting takes, the first time and later
  const [first, later] = row.chantTime
  write(data, {
    [ATT.net_type]: CritterType.COLLECT,
    [ATT.net_monster_type]: row.mainType,
    [ATT.net_cloth]: row.resId,
    [ATT.net_name]: row.name,
    [ATT.net_level]: 0,
    [ATT.net_collecttime]: Number(first),
    [ATT.net_disapear_time]: 0,
    [ATT.net_pk_relation]: PK_RELATION.COLLECT,
  })
  if (Number(first) || Number(later) || !TOUCHED.includes(row.mainType)) return
  data.setValue(ATT.net_not_selected, true)
  MapControl.instance.openTouchCollect()
}

/** Shows the guild that has taken a flag, if the figure is one. */
export function dealDuoQiZhanMonsterChange(
  data: CritterData,
  { templateId, targetId, targetName }: EyeMonster,
): void {
  const row = DataManager.getData('CollectCfg', templateId)
  const flag = CritterManager.instance.getCritter(data.getString(ATT.net_chrId))
  if (row?.subType !== FLAG || !flag) return
  const changes: [ATT, unknown][] = [
    [ATT.net_hide, false],
    [ATT.net_owner_id, targetId],
    [ATT.net_guild_name, targetName],
    [ATT.net_not_selected, true],
    [ATT.net_name, row.name],
    [ATT.net_pk_relation, PK_RELATION.FRIEND],
    [ATT.net_cloth, (targetId && row.resId2) || row.resId],
  ]
  for (const [att, value] of changes) flag.setAttValue(att, value)
}

// ---- figures out of sight ----

export function removeCritter(id: string): void {
  const figure = CritterManager.instance.getCritter(id)
  // a figure that isn't on the map may still be in the list of enemies
  const relation = figure?.getData().getNumber(ATT.net_pk_relation) ?? PK_RELATION.ENEMY
  if (figure) {
    if (figure.type === CritterType.MONSTER) MyLog.log('移除怪物', id)
    if (figure.type === CritterType.ITEM) pickManager.remNeedPickItemById(id)
    if (figure.type === CritterType.FOLLOWER) petPickManager.removePickPet(id)
    bus.emit(EventType.REMOVE_CRITTER, id)
    CritterManager.instance.removeCritter(id)
  }
  if (id === GameAPI.me.targetId) {
    selfControl.clearTarget()
    skillControl.breakCollect()
  }
  if (relation === PK_RELATION.ENEMY) bus.emit(EventType.REMOVE_ENEMY, id)
}

export function removeCritters({ list }: NoticeMultipleToLeaveResp): void {
  showAll(list, removeCritter)
}

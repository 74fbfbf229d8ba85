// Skills that are cast automatically: the attacks of an automatic fight in turn, and skills such as shields and
// summons that are renewed whenever they are needed.

import { ATT } from '../../config/ATT'
import {
  BANYUE,
  BINGPAOXIAO,
  BUFF_SHIDUSHU,
  HUOQIANG,
  JIGUANGDIANYING,
  JINGLEI,
  LEIDIANSHU,
  LIUXINGHUOQU,
  MOFADUN,
  SHIDUSHU,
  SKILL_MOTONGJIANGLIN,
  SKILL_NEZHANAOHAI,
  SKILL_XINGCHENGBIAN,
  SKILL_ZHILIAOSHU,
  YEMAN,
  YINSHENSHU,
  ZHAOHUANGULONG,
  ZHAOHUANSHU,
  ZHENHUO,
} from '../../config/constants'
import { JOB } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { petPickManager } from '../../needs/petPickManager'
import { ActionType, CritterType, SUMMONED } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { MapManager } from '../../world/map/MapManager'
import { BuffManager } from '../buffs/BuffManager'
import {
  beginCast,
  canCast,
  castOrApproach,
  isPressDue,
  retrySkill,
  sendCast,
  showCast,
  useSkill,
} from '../skills/casting'
import { isPublicCding } from '../skills/cooldown'
import { checkPosCanAttack, dirTo } from '../skills/positions'
import { SkillManager } from '../skills/SkillManager'
import { checkCanAttack, getNearestTarget, selected } from '../skills/targets'
import { AIManager } from './AIManager'
import { isIgnored, notePreyIsBack } from './hunt'
import { SelfControl } from './SelfControl'

// ---- attacks in turn ----

/** The attacks of each job, in order. */
export const SKILL_AUTO_LIST: Readonly<Record<number, readonly string[]>> = {
  // the basic attack, the thrust, the flaming slash, the dragon's whirl
  [JOB.ZHANSHI]: ['10000', '10030', '10040', '10050'],
  // lightning, the beam of light, the ice storm, the meteors
  [JOB.FASHI]: ['11000', '11010', '11040', '11050'],
  // the fire talisman, the soul sword, the thunder talisman
  [JOB.DAOSHI]: ['12000', '12030', '12050'],
}

/** The attacks of the current fight; the next one is the first that can be cast. */
let queue: string[] = []
export const autoUseQueue = (): readonly string[] => queue

/** Whether a setting is on. `usual` is its default. */
const isOn = (key: string, usual: 0 | 1): boolean => UserConfigManager.getConfigVal(key, usual) === 1

/** Whether an attack is used automatically. The player chooses this for some attacks of the mage. */
function mayQueue(id: string): boolean {
  // the beam of light replaces the other attacks that the player can choose
  const onlyBeam =
    isOn(UserConst.fs_jiguangdianying_set, 0) && SkillManager.getSkill(JIGUANGDIANYING) !== undefined
  switch (Number(id)) {
    case JIGUANGDIANYING:
      return onlyBeam
    case LEIDIANSHU:
      return !onlyBeam && isOn(UserConst.fs_leidianshu_set, 1)
    case BINGPAOXIAO:
      return !onlyBeam && isOn(UserConst.fs_bingpaoxiao_set, 0)
    default:
      return true
  }
}

/**
 * Fills the queue of attacks. Borrowed skills replace the player's own. Attacks that he hasn't learned are in it, too,
 * and are passed over.
 */
export function initAutoQueue(): void {
  const borrowed = SkillManager.getLimitSkills().map(({ model }) => String(model.id))
  const jobSkills = SKILL_AUTO_LIST[GameAPI.me.job] ?? []
  queue = borrowed.length ? borrowed : jobSkills.filter(mayQueue)
}

/** Returns the first attack in the queue that can be cast, and moves it to the end; 0 if none can. */
export function getAutoUseSkillId(): number {
  const index = queue.findIndex(canCast)
  const [id] = index < 0 ? [] : queue.splice(index, 1)
  if (id === undefined) return 0
  queue.push(id)
  return Number(id)
}

/** The next attack of an automatic fight, or the search for enemies if none is near. */
export function startAutoCastSkill(): void {
  if (isPublicCding()) return
  const target = getNearestTarget()
  if (!target) {
    // the selected enemy may have reached a safe area
    const last = selected()
    if (last && isIgnored(last)) SelfControl.getInstance().clearTarget()
    if (GameAPI.self?.actionType === ActionType.Stand) AIManager.doRandomWalk()
    return
  }
  if (GameAPI.me.targetId !== target.id) SelfControl.getInstance().choose(target)
  notePreyIsBack(target.getData().getString(ATT.net_template_id))
  if (!retrySkill()) useSkill(getAutoUseSkillId())
}

// ---- skills that are cast when needed ----

/** The monsters that a taoist summons. */
const TIGER = 'Zh100101'
const BONE_DRAGON = 'Zh100105'
/** Maximum distance in cells at which a summoned monster counts as present. */
const SIGHT = 10

function hasSummoned(template: string): boolean {
  for (const critter of CritterManager.instance.critterArr)
    if (
      critter.type === CritterType.MONSTER &&
      critter.getAttValue(ATT.net_owner_id) === GameAPI.selfId &&
      critter.getAttValue(ATT.net_monster_type) === SUMMONED &&
      critter.getAttValue(ATT.net_template_id) === template &&
      !critter.isDead() &&
      checkPosCanAttack(critter.logicX, critter.logicY, SIGHT)
    )
      return true
  return false
}
/** Whether the player's summoned tiger is near. */
export const haveZhaoHuanWu = (): boolean => hasSummoned(TIGER)
/** Whether the player's summoned bone dragon is near. */
export const haveZhaohuanGulong = (): boolean => hasSummoned(BONE_DRAGON)
/** Maximum ms between the cast and the appearance of a summoned dragon, even on a slow connection. */
const SUMMON_DELAY = 4_000
/** Whether the player has just summoned a dragon, which may not have appeared yet. */
function isDragonComing(): boolean {
  const dragon = SkillManager.getSkill(ZHAOHUANGULONG)
  if (!dragon) return false
  const lastCastAt = dragon.cdEndTime - dragon.model.cd
  return ServerTimeUtils.clientTime < lastCastAt + SUMMON_DELAY
}
/**
 * Whether to summon the tiger: only while the dragon can't be summoned or is switched off. It must not be summoned
 * while a dragon is about to appear, which it would replace.
 */
const wantsTiger = (): boolean =>
  !haveZhaoHuanWu() &&
  !haveZhaohuanGulong() &&
  !isDragonComing() &&
  !(isOn(UserConst.ds_zhaohuangulong_auto, 1) && canCast(ZHAOHUANGULONG))

/** Whether the player is attacking an enemy, and can go on. */
const canAttack = (): boolean => checkCanAttack(GameAPI.me.attackTargetId)

/** The buffs of the magic shield at its different levels. */
const SHIELDS = ['FS_MoFaDun', 'FS_MoFaDun5']

/** The map of the world boss, on which poison isn't stacked. */
const POISON_ONCE = 'm80701'
/** The skill level from which poison can be stacked twice. */
const DOUBLE_POISON = 6

function wantsPoison(): boolean {
  const target = selected()
  if (!canAttack() || !target) return false
  const poison = BuffManager.getBuff(target.id, BUFF_SHIDUSHU)
  if (!poison) return true
  const canStack =
    (SkillManager.getSkill(SHIDUSHU)?.lv ?? 0) >= DOUBLE_POISON && GameAPI.curMapId !== POISON_ONCE
  return poison.count === 1 && canStack
}

/** Distance in cells from the target within which other monsters count as close to it. */
const CROWD_RADIUS = 3
/** Whether several monsters are close to the player's target. */
function isCrowd(): boolean {
  const id = GameAPI.me.attackTargetId
  const target = id ? CritterManager.instance.getCritterBase(id) : null
  if (!target) return false
  const { logicX, logicY } = target
  // the target itself is one of them
  return (
    CritterManager.instance.getAroundCritters(CritterType.MONSTER, {
      x: logicX,
      y: logicY,
      range: CROWD_RADIUS,
    }).length > 1
  )
}

/** The area in front of the player that the half-moon slash reaches, in cells. */
const SLASH = { length: 2, width: 3 }
/** Whether several enemies are in front of the player. */
function facesSeveral(): boolean {
  const { self, me } = GameAPI
  if (!self || !me.attackTargetId) return false
  // in spite of its name, this setting excludes the slash from automatic fights
  if (me.isAutoFighting && isOn(UserConst.autoMove, 1)) return false
  const { logicX, logicY, dir } = self
  const countAhead = (kind: CritterType) =>
    CritterManager.instance.getRectangeCritters(kind, logicX, logicY, SLASH.length, SLASH.width, dir).length
  return countAhead(CritterType.MONSTER) + countAhead(CritterType.PLAYER) > 1
}

/** The condition of attacks that only automatic fights cast without a press. */
const strikesByItself = (): boolean => GameAPI.me.isAutoFighting && canAttack()

/** The share of life below which an automatic fight casts a healing spell. */
const HEAL_BELOW = 0.5
function isWeak(): boolean {
  const { self, me } = GameAPI
  const life = (att: ATT) => self?.getAttValue(att, 0) ?? 0
  return me.isAutoFighting && life(ATT.net_hp) < life(ATT.net_maxhp) * HEAL_BELOW
}

/** When a skill is cast automatically. */
interface Rule {
  job?: JOB
  skill: number
  /** The setting that switches it on, and that setting's default. */
  setting?: [key: string, usual: 0 | 1]
  /** Whether the skill is needed. */
  isDue: () => boolean
}

const { FASHI, DAOSHI, ZHANSHI } = JOB
/** The rules by priority: only the first one that is due applies in a frame. */
const rules: readonly Rule[] = [
  // the healing spell
  ...SKILL_ZHILIAOSHU.map(skill => ({ skill, isDue: isWeak })),
  // the skills of complete sets of gear
  { skill: SKILL_XINGCHENGBIAN, setting: [UserConst.sx_skill_auto, 1], isDue: canAttack },
  {
    skill: SKILL_MOTONGJIANGLIN,
    setting: [UserConst.nz_skill_auto, 1],
    // the other skill replaces it
    isDue: () => !SkillManager.getSkill(SKILL_NEZHANAOHAI) && canAttack(),
  },
  { skill: SKILL_NEZHANAOHAI, setting: [UserConst.nz_skill_auto, 1], isDue: canAttack },
  {
    job: FASHI,
    // the magic shield
    skill: MOFADUN,
    setting: [UserConst.fs_mofadun_auto, 1],
    isDue: () => !SHIELDS.some(shield => BuffManager.hasBuff(GameAPI.selfId, shield)),
  },
  // the meteors, for which it isn't checked that the target can still be attacked
  { job: FASHI, skill: LIUXINGHUOQU, isDue: () => !!GameAPI.me.attackTargetId },
  // the ice storm, even if the player has left it out of the attacks in turn
  { job: FASHI, skill: BINGPAOXIAO, isDue: isCrowd },
  {
    job: DAOSHI,
    // summons the tiger
    skill: ZHAOHUANSHU,
    setting: [UserConst.ds_zhaohuan_auto, 1],
    isDue: wantsTiger,
  },
  {
    job: DAOSHI,
    // summons the bone dragon
    skill: ZHAOHUANGULONG,
    setting: [UserConst.ds_zhaohuangulong_auto, 1],
    isDue: () => !haveZhaohuanGulong(),
  },
  {
    job: DAOSHI,
    // invisibility
    skill: YINSHENSHU,
    setting: [UserConst.ds_yinshenshu_auto, 1],
    isDue: canAttack,
  },
  // poison
  { job: DAOSHI, skill: SHIDUSHU, setting: [UserConst.ds_shidushu_auto, 1], isDue: wantsPoison },
  // the charge
  { job: ZHANSHI, skill: YEMAN, setting: [UserConst.zs_yeman_auto, 0], isDue: canAttack },
  // the last skills of the warrior and the mage
  { job: ZHANSHI, skill: JINGLEI, isDue: strikesByItself },
  { job: FASHI, skill: ZHENHUO, isDue: strikesByItself },
  // the half-moon slash
  { job: ZHANSHI, skill: BANYUE, setting: [UserConst.zs_banyue_auto, 1], isDue: facesSeveral },
]

/**
 * Casts the first skill that is needed. It runs in every frame, so it checks the need only for skills that are ready.
 */
export function checkAutoSkill(): void {
  const { self, me } = GameAPI
  if (!self || self.isDead() || self.isMoving() || MapManager.isMapChanging) return
  if (isPressDue()) return
  try {
    if (petPickManager.isPicking()) return
    for (const { job, skill, setting, isDue } of rules) {
      if ((job !== undefined && job !== me.job) || !canCast(skill)) continue
      if ((setting && !isOn(setting[0], setting[1])) || !isDue()) continue
      const attacked = me.attackTargetId
      // not `useSkill`, which would count it as an attack by the player even if he only stands in town
      castOrApproach(skill)
      // such a skill ends the attack on the target only if the player has pressed it
      if (me.targetId === attacked) me.attackTargetId = attacked
      return
    }
  } catch (error) {
    // the fight goes on with normal attacks
    GameUtils.reportError(error)
  }
}

// ---- the fire wall ----

/** Casts the fire wall on a cell that the player has tapped. */
export function useHuoqiang(x: number, y: number): void {
  const { self } = GameAPI
  const row = SkillManager.getSkill(HUOQIANG)?.model
  if (!self || !row || GameUtils.isFireMap() || !self.canAttack()) return
  if (!SkillManager.isReady(HUOQIANG) || (row.waitPCD === 1 && isPublicCding())) return
  if (!checkPosCanAttack(x, y, row.distance)) return
  beginCast(self)
  const position = self.getLogicPos()
  const point = { x, y }
  if (position.x !== x || position.y !== y) self.notifyTurnDir(dirTo(position, point))
  sendCast(row, { point, release: point })
  showCast(self, row, point)
}

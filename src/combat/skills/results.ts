// Shows the results of casts that the server sends: animations, damage numbers, pushes, deaths.
import type { Message, SkillUseResp, Wound } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { SKILL_TUJIANSHEHUN } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { Attack_Result, PK_RELATION } from '../../config/enums'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { FlyNumComp, Hurt_Font } from '../../ui/notices/FlyNumComp'
import type { Critter } from '../../world/figures/Critter'
import { ActionType, CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { MapManager } from '../../world/map/MapManager'
import { SelfControl } from '../auto/SelfControl'
import type { SkillEffectPars, SkillRow } from '../tables'
import { useSkill } from './casting'
import { playBlowSound, playCastSound } from './combatSounds'
import { SkillManager } from './SkillManager'
import { playSkillAction, playSkillEffect } from './skillShow'
import { selected } from './targets'

export type Hit = Message<'Fighter'>

/** The `status` of a figure that a cast has reached, even if the blow missed. */
const STRUCK = 1
/** The `type` values of a cast by a figure, as opposed to a trap. Both are shown alike. */
const BY_SOMEBODY = [0, 4]
/** The type of a hit by a trap on the ground. */
const BY_TRAP = 3
/** The movement that a hit causes in its target. */
enum Movement {
  PUSHED = 3,
  STRIKES_BACK = 4,
  PULLED = 5,
}
/** Seconds until a pushed or pulled figure has landed. */
const LANDING_DELAY = 0.5
/** Ms between a hit and its damage numbers. */
const NUMBER_DELAY = 100
/** Ms for which a figure is thrown back, and for which it is pulled. */
const PUSH_TIME = 320
const PULL_TIME = 50

const bus = EventUtils.instance
const find = (id: string): Critter | null => CritterManager.instance.getCritter(id)

/** A cast that hits figures: its caster, and whether the player is involved. */
interface Strike {
  caster: Critter | null
  row: SkillRow
  isOwn: boolean
  byPartner: boolean
  /** The caster is a monster that the player has summoned. */
  byCalled: boolean
  /** A figure has cast it, not a trap. */
  bySomebody: boolean
  /** The cell at which it is aimed. */
  x: number
  y: number
  hitEffect: readonly SkillEffectPars[] | undefined
}

/** Shows a cast and all its hits. */
export function useSkillRespose(message: SkillUseResp): void {
  const { id, skillId, type, angle, targetX: x, targetY: y, trapId, list } = message
  const row = SkillManager.getSkillConfig(skillId)
  if (!row) {
    MyLog.log(`没有取到${skillId}的技能`)
    return
  }
  const isOwn = id === GameAPI.selfId
  const caster = isOwn ? GameAPI.self : find(id)
  const bySomebody = BY_SOMEBODY.includes(type)
  // the player's own casts were shown when they were sent
  if (isOwn) startSoulCaptureCooldown(row)
  else if (caster && bySomebody) {
    caster.notifyTurnDir(angle)
    playSkillAction(caster, row.action, x, y)
    playSkillEffect(row.selfEffect, caster, angle, x, y)
    playCastSound(caster, row)
  }

  const trap = type === BY_TRAP ? DataManager.getData('TrapCfg', trapId) : undefined
  const strike: Strike = {
    caster,
    row,
    isOwn,
    byPartner: GameAPI.selfPet?.id === id,
    byCalled: !!GameAPI.selfId && caster?.getAttValue(ATT.net_owner_id) === GameAPI.selfId,
    bySomebody,
    x,
    y,
    // a trap has hit effects of its own, which are only shown if its skill has some, too
    hitEffect: bySomebody ? row.hitEffect : row.hitEffect && trap?.hitTopEffect,
  }
  let delay = 0
  for (const hit of list) {
    const critter = find(hit.id)
    if (!critter) continue
    // from the first moved figure on, the dead fall only when it has landed
    if (hit.type > 0) delay = LANDING_DELAY
    if (showHit(hit, critter, strike) && hit.death === 1)
      MapManager.getInstance().critterDie(hit.id, id, delay)
  }
}

/** The cooldown of the soul capture starts again with the server's answer, unlike that of other skills. */
function startSoulCaptureCooldown(row: SkillRow): void {
  const skill = row.id === SKILL_TUJIANSHEHUN ? SkillManager.getSkill(row.id) : undefined
  if (!skill) return
  skill.cdEndTime = ServerTimeUtils.clientTime + row.cd
  bus.emit(EventType.SKILL_CD, row.id, row.pCD)
}

/** Shows one hit, and returns false if it missed. */
function showHit(hit: Hit, critter: Critter, strike: Strike): boolean {
  const { caster, isOwn, byPartner, bySomebody, row, x, y } = strike
  const isSelf = critter === GameAPI.self
  // a caster whom his own cast affects, as by healing, shows no hit effect
  if (hit.status === STRUCK && !(bySomebody && critter === caster))
    playSkillEffect(strike.hitEffect, critter, 0, x, y)
  playMovement(hit, critter, row, x, y)
  if (hit.attackResult === Attack_Result.MISS) {
    // only the player's own misses, and those of others at him, are shown: at once, since no number follows
    if (isOwn !== isSelf) playBloodText(hit, 0, critter, isOwn, byPartner, isSelf, 0, caster)
    return false
  }
  const byPlayer = caster?.type === CritterType.PLAYER
  if (hit.status === STRUCK && isSelf && bySomebody && byPlayer && GameAPI.me.isAutoFighting)
    try2Counterattack(caster)
  // -1: the hit has changed no life
  if (hit.curHp === -1) return true

  const oldLife = critter.getData().getNumber(ATT.net_hp)
  critter.setAttValue(ATT.net_hp, hit.curHp)
  const special = hit.qieGe + hit.yaZhi + hit.vereDiQieGe + hit.vereDiDamage + hit.vereDiDrugDamage
  // The special damage is left out, since it has numbers of its own. `daoDaoQieGe` has one, too, but also stays in
  // the main number.
  const change = hit.curHp - oldLife + special
  const isOurs = isOwn || byPartner || isSelf || strike.byCalled
  // an immune figure loses nothing, and the text says so
  if (change === 0 && hit.attackResult !== Attack_Result.MIANYI) return true
  if (isOurs) {
    playSpecialDamage(hit, critter, caster)
    playBloodText(hit, change, critter, isOwn, byPartner, isSelf, NUMBER_DELAY, caster)
  }
  if (change === 0) return true
  if (change < 0) playBlowSound(hit.attackResult, isOwn, isSelf)
  if (isSelf) {
    if (caster && caster !== GameAPI.self) bus.emit(EventType.SELF_HURTED)
    bus.emit(EventType.SELF_SKILL_CB)
    if (byPlayer) bus.emit(EventType.PLAYER_ATTACK_SELF, caster)
  } else if (hit.id === GameAPI.me.targetId) bus.emit(EventType.HURTED, hit.id, hit.curHp)
  return true
}

// ---- pushes and pulls ----

function playMovement(hit: Hit, critter: Critter, row: SkillRow, x: number, y: number): void {
  if (hit.type === Movement.PUSHED) playHitBack(critter, hit.x, hit.y)
  else if (hit.type === Movement.PULLED) playLaguai(critter, hit.x, hit.y)
  else if (hit.type === Movement.STRIKES_BACK) {
    playSkillAction(critter, row.action, hit.x, hit.y)
    playSkillEffect(row.selfEffect, critter, critter.dir, x, y)
  }
}
/** Throws a figure back to a cell. */
export function playHitBack(critter: Critter, x: number, y: number): void {
  critter.notifyHitBack(ActionType.RUN, x, y, PUSH_TIME)
}
/** Pulls a figure to a cell. */
export function playLaguai(critter: Critter, x: number, y: number): void {
  critter.notifyLaguai(ActionType.Stand, x, y, PULL_TIME)
}

/** Another figure has interrupted its cast or its collecting. The player's own is interrupted without an answer. */
export function breakSkillRespose(id: string): void {
  if (id !== GameAPI.selfId) find(id)?.interrupt()
}

// ---- numbers and words ----
// The fonts draw some letters and digits as Chinese words, such as "q" for a cutting blow: see `hurtFonts.ts`.

/**
 * Shows each kind of special damage as a separate number. In the order of the list they are `rends`, `venom`, `divine`,
 * `cuts`, `slashes` and `awes` of `BlowEffects`.
 */
function playSpecialDamage(hit: Hit, critter: Critter, attacker: Critter | null): void {
  const numbers: [amount: number, letter: string, font: Hurt_Font][] = [
    [hit.vereDiQieGe, 's', Hurt_Font.shenmoqiege],
    [hit.vereDiDrugDamage, 'l', Hurt_Font.lvdu],
    [hit.vereDiDamage, 's', hit.vereDiBaoJi === 1 ? Hurt_Font.shenmobaoji : Hurt_Font.veredi],
    [hit.qieGe, 'q', Hurt_Font.qiege],
    [hit.daoDaoQieGe, 'q', Hurt_Font.qiege],
    [hit.yaZhi, 'w', Hurt_Font.yazhi],
  ]
  for (const [amount, letter, font] of numbers)
    if (amount > 0) FlyNumComp.playBlood(critter, font, `${letter}${-amount}`, NUMBER_DELAY, attacker)
}

function mainText(
  hit: Hit,
  value: number,
  isOwn: boolean,
  byPartner: boolean,
  isSelf: boolean,
): [Hurt_Font, string] {
  const gained: [Hurt_Font, string] = [Hurt_Font.xixue, value > 0 ? `+${value}` : '']
  switch (hit.attackResult) {
    case Attack_Result.MISS:
      return [Hurt_Font.attackword, isOwn ? 'w' : 's']
    case Attack_Result.MIANYI:
      return [Hurt_Font.attackword, 'y']
    case Attack_Result.XIXUE:
      return [Hurt_Font.xixue, value > 0 ? `x+${value}` : '']
    case Attack_Result.SUCCESS:
    case Attack_Result.CRIT:
      if (value >= 0) return gained
      if (isSelf) return [Hurt_Font.diaoxue, `${value}`]
      if (byPartner) return [Hurt_Font.chongwu, `h${value}`]
      return hit.attackResult === Attack_Result.CRIT
        ? [Hurt_Font.baoji, `b${value}`]
        : [Hurt_Font.gongji, `${value}`]
    default:
      return [Hurt_Font.None, '']
  }
}

/**
 * Shows the damage or healing of a hit after `delay` ms, and its special results. A negative value is damage. The cast
 * is the player's own (`isOwn`) or his partner's, and `isSelf` means that it has hit the player.
 */
export function playBloodText(
  hit: Hit,
  value: number,
  critter: Critter,
  isOwn: boolean,
  byPartner: boolean,
  isSelf: boolean,
  delay: number,
  attacker: Critter | null,
): void {
  if (ConfigAPI.isInBackground) return
  const [font, text] = mainText(hit, value, isOwn, byPartner, isSelf)
  if (text) FlyNumComp.playBlood(critter, font, text, delay, attacker)
  if (hit.lucky === 1) playSpecialNum(Attack_Result.LUCKY, critter, delay, attacker)
  // `yiJi` is the number of a special kind of blow, from 1 on; 0 for a usual blow
  const strike = [Attack_Result.ZHIMING, Attack_Result.ZHUOYUE, Attack_Result.BISHA][hit.yiJi - 1]
  if (strike !== undefined) playSpecialNum(strike, critter, delay, attacker)
}

const specialWords: Partial<Record<Attack_Result, string>> = {
  [Attack_Result.ZHIMING]: '2',
  [Attack_Result.ZHUOYUE]: '3',
  [Attack_Result.BISHA]: '4',
  [Attack_Result.LUCKY]: '5',
}
/** Shows the word for a special kind of blow. */
export function playSpecialNum(
  kind: Attack_Result,
  critter: Critter,
  delay: number,
  attacker: Critter | null,
): void {
  const letter = specialWords[kind]
  if (letter) FlyNumComp.playBlood(critter, Hurt_Font.attackword, letter, delay, attacker)
}

function playLoss({ id, damage }: Wound): void {
  const critter = find(id)
  if (critter) FlyNumComp.playBlood(critter, Hurt_Font.diaoxue, `-${damage}`, 0)
}
/** Shows reflected damage. */
export const playFanShangText = playLoss
/** Shows the damage of buffs such as poison. */
export const playLoseBloodEff = playLoss

// ---- striking back ----

/** Makes the automatic fight attack a player who has hit this one, unless it is fighting a player already. */
export function try2Counterattack(attacker: Critter): void {
  if (selected()?.type === CritterType.PLAYER) return
  if (attacker.getAttValue(ATT.net_pk_relation) !== PK_RELATION.ENEMY) return
  SelfControl.getInstance().doCritterClick(attacker)
  if (useSkill()) SelfControl.getInstance().clearMoveState()
}

// Targets: whom the player can attack, who is selected next, and whom a skill will hit as far as the client can tell.
import { ATT } from '../../config/ATT'
import { PK_RELATION } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { ArrayUtils } from '../../core/ArrayUtils'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import type { Critter } from '../../world/figures/Critter'
import type { CritterBase } from '../../world/figures/CritterBase'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import type { Point } from '../../world/figures/CritterUtils'
import { MapManager } from '../../world/map/MapManager'
import { hunt, isIgnored } from '../auto/hunt'
import type { ScopePars, SkillRow } from '../tables'

const { ENEMY, FRIEND } = PK_RELATION
/** Any relation. */
const ANY = -1

const relationOf = (critter: CritterBase): PK_RELATION => critter.getAttValue(ATT.net_pk_relation, FRIEND)

/**
 * Whether a figure can be attacked and has the given relation to the player. Monsters that belong to other players are
 * only attacked if the player himself has selected them (`isMeant`).
 */
export function checkTargetCanAttack(
  critter: CritterBase | null | undefined,
  relation: PK_RELATION | -1,
  { isMeant = true } = {},
): boolean {
  if (!critter || (relation !== ANY && relationOf(critter) !== relation)) return false
  if (critter.type === CritterType.PLAYER) return true
  return critter.type === CritterType.MONSTER && (isMeant || !critter.getAttValue(ATT.net_bemonster))
}

/** Whether the figure with this id is an enemy that the player can attack. */
export function checkCanAttack(id: string | null | undefined): boolean {
  return !!id && checkTargetCanAttack(CritterManager.instance.getCritterBase(id), ENEMY)
}

// ---- selection ----

/** The figure that the player has selected. */
export const selected = (): Critter | null => {
  const id = GameAPI.me.targetId
  return id ? CritterManager.instance.getCritter(id) : null
}

/** The selection count (`net_selected_step`) of figures that are never selected automatically. */
export const SKIPPED = 9999
/** The highest selection count of all other figures: a search with this limit finds each of them. */
const HIGHEST_COUNT = SKIPPED - 1
/** Seconds for which an unreachable figure is skipped. */
const SKIP_TIME = 5
/** Whether a figure is never selected automatically at present. */
export const isSkipped = (critter: CritterBase): boolean =>
  critter.getAttValue(ATT.net_selected_step) === SKIPPED

/** Excludes a figure from automatic selection for a few seconds. */
export function skipForAWhile(id: string): void {
  const target = CritterManager.instance.getCritterBase(id)
  if (!target || isSkipped(target)) return
  const timesSelected = target.getData().getNumber(ATT.net_selected_step)
  target.getData().setValue(ATT.net_selected_step, SKIPPED)
  TimeManager.doOnce(() => target.getData().setValue(ATT.net_selected_step, timesSelected), SKIP_TIME)
}

/** The nearest monster with this id of `MonsterCfg`, whether or not the player has selected it before. */
export const findMonster = (id: string): Critter | null =>
  MapManager.getInstance().getNearEnemy(CritterType.MONSTER, HIGHEST_COUNT, id)

/** The nearest enemy of a type: the current prey first, figures that the player has selected before last. */
function nearest(kind: CritterType): Critter | null {
  const manager = MapManager.getInstance()
  const prey = kind === CritterType.MONSTER && GameAPI.me.isAutoFighting && hunt.prey
  const nearPrey = prey && findMonster(prey.id)
  if (nearPrey) return nearPrey
  return manager.getNearEnemy(kind) ?? manager.getNearEnemy(kind, HIGHEST_COUNT)
}

/** The selected enemy, or else the nearest one. */
function nextTarget({ playersFirst }: { playersFirst: boolean }): Critter | null {
  const target = selected()
  if (target && relationOf(target) === ENEMY) return target
  return (playersFirst ? nearest(CritterType.PLAYER) : null) ?? nearest(CritterType.MONSTER)
}

/** Whether the player fights in a team against other players, who are then the main targets. */
const isInContest = (): boolean => GameAPI.me.getNetString(ATT.net_group) !== ''

/**
 * The next target. An automatic fight selects players only in a contest, or if the player has set it to strike back.
 */
export function getNearestTarget(): Critter | null {
  const { isAutoFighting } = GameAPI.me
  const strikesBack = isInContest() || UserConfigManager.getConfigVal(UserConst.attack_fanji_auto, 0) === 1
  const next = nextTarget({ playersFirst: isAutoFighting && strikesBack })
  return next && isAutoFighting && isIgnored(next) ? null : next
}
/** The next target, with players before monsters. */
export const getNearestTarget2 = (): Critter | null => nextTarget({ playersFirst: true })

// ---- the targets of a skill ----

/** Values of a skill's `mainAttrScope`: whom it affects. */
const [CASTER, ENEMIES, TARGET, PLAYERS] = ['T1', 'T2', 'T3', 'T7'] as const
/** The orders in which a skill selects its targets, if there are more than it can hit. */
const [NEAREST_FIRST, RANDOM] = [1, 2] as const
/** Maximum number of hits of a skill without a limit. */
const NO_LIMIT = 100

/** All figures in a skill's shape, which begins at the release point. */
function inShape([, [shape], size]: ScopePars, { x, y }: Readonly<Point>): CritterBase[] {
  const all = CritterManager.instance
  const dir = GameAPI.self?.dir ?? 0
  const [length, width] = [Number(size[0]), Number(size[1])]
  if (shape === 'jx') return all.getRectangeCritters(CritterType.NONE, x, y, length, width, dir)
  if (shape === 'sx') return all.getSectorCritters(CritterType.NONE, x, y, length, dir)
  // a ring counts as a full square here: the server leaves out its middle
  return all.getAroundCritters(CritterType.NONE, { x, y, range: length })
}

/**
 * Adds the figures that a skill hits to `hits`, the most important first, and returns how many of them count. With
 * `alwaysHitsTarget` the target is among them even if it is outside of the skill's shape.
 */
export function getRangeTarget(
  target: CritterBase | null,
  scope: SkillRow['mainAttrScope'],
  pars: ScopePars | undefined,
  release: Readonly<Point>,
  alwaysHitsTarget: boolean,
  hits: CritterBase[],
): number {
  const { self } = GameAPI
  if (!self || !scope) return 0
  if (scope === TARGET) {
    if (!target) return 0
    hits.push(target)
    return NO_LIMIT
  }
  if (scope === CASTER) hits.push(self)
  const isTargetInShape =
    pars !== undefined && scope !== CASTER && addFromShape(target, scope, pars, release, hits)
  if (alwaysHitsTarget && target && !isTargetInShape) {
    // a skill for the caster also reaches his target, whatever their relation
    const otherRelation = scope === ENEMIES ? ENEMY : FRIEND
    if (checkTargetCanAttack(target, scope === CASTER ? ANY : otherRelation)) hits.push(target)
  }
  if (scope === CASTER || !pars) return NO_LIMIT

  const [, , , [order], [maxHits, asFound]] = pars
  // a healing spell reaches everybody in its shape, and always sorts them
  const limit = scope === ENEMIES ? maxHits : 0
  if (order === RANDOM && hits.length > limit) ArrayUtils.shuffle(hits)
  else if (order === NEAREST_FIRST && !asFound && hits.length > limit) {
    const distance = (c: CritterBase) => Math.abs(c.logicX - release.x) + Math.abs(c.logicY - release.y)
    hits.sort((a, b) => distance(a) - distance(b))
  }
  if (scope !== ENEMIES) return hits.length
  const index = isTargetInShape && target ? hits.indexOf(target) : -1
  // the target comes first, so that the limit never leaves it out
  if (index > 0) hits.unshift(...hits.splice(index, 1))
  return limit
}

/** Adds the figures in a skill's shape to `hits`, and returns whether the target is one of them. */
function addFromShape(
  target: CritterBase | null,
  scope: 'T2' | 'T7',
  pars: ScopePars,
  release: Readonly<Point>,
  hits: CritterBase[],
): boolean {
  const { self } = GameAPI
  // a healing spell only includes the caster if he is hurt
  if (
    scope === PLAYERS &&
    self &&
    self.getData().getNumber(ATT.net_hp) < self.getData().getNumber(ATT.net_maxhp)
  )
    hits.push(self)
  let isTargetInShape = false
  // monsters that belong to other players are only hit if they are the target, or found after it
  for (const critter of inShape(pars, release)) {
    isTargetInShape ||= critter === target
    const counts =
      scope === PLAYERS
        ? critter.type === CritterType.PLAYER
        : checkTargetCanAttack(critter, ENEMY, { isMeant: isTargetInShape })
    if (counts) hits.push(critter)
  }
  return isTargetInShape
}

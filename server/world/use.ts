// How players use skills. The client asks for it; the server decides whether it is possible.
import type { SkillUse } from '../../protocol/codec'
import type { SkillRow } from '../../src/combat/tables'
import { Refusal } from '../base/Refusal'
import { isPassive, isRush } from './blowEffects'
import { cast } from './cast'
import { distance, wrapped } from './cells'
import { Fighter } from './Fighter'
import { Monster } from './Monster'
import type { Player } from './Player'
import { mayHarm } from './relations'
import { isLineClear } from './ways'

/** Ms between any two skills at the usual speed; faster players wait less. */
const PAUSE = 850
/** The least ms between any two skills, however fast the player is. */
const SHORTEST = 300
/** Ms by which a request may come too early: after a short delay of the connection several arrive together. */
const BUNCH = 400
/** Cells by which the client's picture of the surroundings may be behind the server's. */
const BLUR = 2
/** The key in `player.readyAt` for the pause between any two skills. */
const ANY_SKILL = 0

type SkillRequest = Pick<SkillUse, 'targetX' | 'targetY'> &
  Partial<Pick<SkillUse, 'targetId' | 'angle' | 'list'>>

/** Uses a skill. Returns false if that isn't possible at the moment, and refuses a player who has too little mana. */
export function use(player: Player, skill: SkillRow, request: SkillRequest): boolean {
  const { cd, mp = 0, waitPCD, needTarget, targetRule } = skill
  const { readyAt, region } = player
  const now = player.game.now()
  if (
    !region ||
    isPassive(skill) ||
    !player.canStrike ||
    (waitPCD && isTooEarly(readyAt.get(ANY_SKILL), now)) ||
    isTooEarly(readyAt.get(skill.id), now)
  )
    return false
  const entity = region.entities.get(request.targetId ?? '')
  // The target may have died while the request was on its way: then the next enemy is hit. A charge isn't led to another
  // one, since the client shows the player running to the first.
  const isGone = request.targetId && !entity
  const replacement = isGone && targetRule && !isRush(skill) ? nextFoe(player, skill.distance) : undefined
  const target = replacement ?? (entity instanceof Fighter && !entity.isDead ? entity : undefined)
  if (needTarget && !(target && mayHarm(player, target))) return false
  const isAroundCaster = targetRule === 0
  const { x, y } = isAroundCaster ? player : (replacement ?? { x: request.targetX, y: request.targetY })
  const aim = { x, y }
  if (distance(player, aim) > skill.distance + BLUR) return false
  if (isRush(skill) && !isLineClear(region.grid, player, aim)) return false
  if (player.mp < mp) throw new Refusal('e_mp')

  const pause = Math.max(SHORTEST, PAUSE / player.force.speed)
  readyAt.set(ANY_SKILL, Math.max(now, readyAt.get(ANY_SKILL) ?? 0) + pause)
  if (cd) readyAt.set(skill.id, Math.max(now, readyAt.get(skill.id) ?? 0) + cd)
  if (mp) player.recover(0, -mp)
  player.dir = wrapped(request.angle ?? player.dir)
  cast(player, skill, { ...aim, target, seenThere: request.list ?? [] })
  player.game.announce('usedSkill', player, skill, target)
  return true
}

/** The nearest monster within reach that already fights the player. */
function nextFoe(player: Player, reach: number): Monster | undefined {
  const around = player.region?.near(player, { x: reach, y: reach }) ?? []
  const foes = around.flatMap(entity =>
    entity instanceof Monster && entity.harm.has(player) && mayHarm(player, entity) ? entity : [],
  )
  return foes.sort((a, b) => distance(player, a) - distance(player, b))[0]
}

const isTooEarly = (ready = 0, now: number) => ready - now > BUNCH

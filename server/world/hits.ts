// What hits do, and how everybody who sees them is told.
import { type Body, encodeReply, type Message } from '../../protocol/codec'
import { buildReply } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import type { SkillRow } from '../../src/combat/tables'
import { ATT } from '../../src/config/ATT'
import { Attack_Result } from '../../src/config/enums'
import { tellAll } from './attributes'
import { type Cell, directionTo, next } from './cells'
import type { Entity } from './Entity'
import type { Fighter } from './Fighter'

type Hit = Body<Message<'Fighter'>>

/** Critical hits are this much harder. */
const CRIT = 1.6
/** In a hundred, between equals. */
const MISS = 4
/** How a hit moves whom it hits. */
const PUSHED = 3
/** The kind of a cast that nobody sees: what it left behind hits. */
const LINGERING = 1

/** Hits some at once: a skill, or a trap at a place of its own. */
export function deal(
  from: Fighter,
  targets: readonly Fighter[],
  { power = 0, push = 0, buff }: Pick<SkillRow, 'power' | 'push' | 'buff'>,
  source: Cell & Entity,
  told: Omit<Body<Message<'SkillUseResp'>>, 'id' | 'list'>,
): void {
  const list = power ? targets.map(target => strike(from, target, power)) : []
  const pushed = new Map<Fighter, Cell>()
  for (const [i, target] of targets.entries()) {
    const to = !isMiss(list[i]) && pushedTo(target, source, push)
    if (!to) continue
    pushed.set(target, to)
    list[i] = { ...list[i], type: PUSHED, ...to }
  }

  const frame = buildReply({
    id: ProtoId.S_601,
    body: encodeReply(ProtoId.S_601, { id: from.id, ...told, list }),
  })
  const audience = new Set([source, ...targets].flatMap(one => [...one.audience]))
  for (const player of audience) player.sendFrame(frame)

  for (const [target, cell] of pushed) target.bePushed(cell)
  for (const [i, target] of targets.entries())
    if (target.isDead) bury(target, from)
    else if (buff && !isMiss(list[i])) target.buffs.add(...buff, from, told.skillId)
}

const isMiss = (hit?: Hit): boolean => hit?.attackResult === Attack_Result.MISS

/** One blow or spell, as a multiple of the attacker's strength. Below 0 it heals. */
function strike(from: Fighter, to: Fighter, power: number): Hit {
  const random = to.region?.game.settings.random ?? Math.random
  const { attack, isMagic, hit, crit } = from.force
  const { armour, spellArmour, dodge, maxHp } = to.force
  const between = ([least, most]: readonly [number, number]) => least + (most - least) * random()
  const attacked = between(attack) * power * (1 + from.buffs.sum('attack'))
  if (power < 0) {
    to.hp = Math.min(maxHp, Math.round(to.hp - attacked))
    return { id: to.id, status: 1, attackResult: Attack_Result.SUCCESS, curHp: to.hp }
  }
  if (random() * 100 < MISS + Math.max(0, dodge - hit))
    return { id: to.id, status: 1, attackResult: Attack_Result.MISS, curHp: to.hp }

  // armour takes the less off, the stronger the attack is
  const through = (attacked * attacked) / (attacked + between(isMagic ? spellArmour : armour) || 1)
  const isCrit = random() * 100 < crit
  const damage = through * (isCrit ? CRIT : 1) * Math.max(0.1, 1 - to.buffs.sum('shield'))
  to.suffer(Math.max(1, Math.round(damage)), from)
  return {
    id: to.id,
    status: 1,
    attackResult: isCrit ? Attack_Result.CRIT : Attack_Result.SUCCESS,
    curHp: to.hp,
    death: to.isDead ? 1 : 0,
  }
}

/** The last free cell on the way of who is pushed away from there. */
function pushedTo(target: Fighter, from: Cell, count: number): Cell | undefined {
  const dir = directionTo(from, target)
  let cell: Cell | undefined
  for (let i = 1; i <= count && target.canBePushed; i++) {
    const beyond = next(target, dir, i)
    if (target.region?.grid.isBlocked(beyond.x, beyond.y) ?? true) break
    cell = beyond
  }
  return cell
}

/** Damage without a blow: poison, flames. Where a skill has left it, the death tells whose deed it is. */
export function wound(from: Fighter, to: Fighter, damage: number, skillId?: string): void {
  if (to.isDead) return
  to.suffer(Math.max(1, damage), from)
  if (to.isDead && skillId) {
    const list = [{ id: to.id, attackResult: Attack_Result.SUCCESS, curHp: 0, death: 1 }]
    to.tell(ProtoId.S_601, { id: from.id, skillId, type: LINGERING, list })
    bury(to, from)
    return
  }
  to.tell(ProtoId.S_621, { strValue: to.id, strValue2: String(Math.max(1, damage)) })
  tellAll(to, { [ATT.net_hp]: to.hp })
  if (!to.isDead) return
  to.tell(ProtoId.S_604, { strValue: to.id })
  bury(to, from)
}

function bury(victim: Fighter, killer: Fighter): void {
  victim.hp = 0
  victim.region?.game.announce('killed', victim, killer.master)
  victim.fall()
}

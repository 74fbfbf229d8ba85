// Skills of characters: which they have, how they rise, and whether one may be used now.
import { row, table } from '../../content/tables'
import type { Int2StrMsg, SkillUse } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import type { SkillRow } from '../../src/combat/tables'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import { cast } from '../world/cast'
import { type Cell, directionTo, distance, next } from '../world/cells'
import { Fighter } from '../world/Fighter'
import type { Player } from '../world/Player'
import { mayHarm } from '../world/relations'
import { recover } from './character'

interface Held {
  lv: number
  /** How much it has been practised at this level. */
  exp: number
  /** When it goes again; none for good. */
  until?: number
}

declare module '../Role' {
  interface Role {
    /** By base id. */
    skills?: Record<string, Held>
    /** As the client keeps it. */
    quickBar?: Int2StrMsg[]
  }
}

/** All skills wait so long for each other. */
const PAUSE = 850
/** Requests may arrive in a bunch after a hitch on the line; so much of it is believed. */
const BUNCH = 400
/** Cells by which the client may see its surroundings elsewhere: everybody moves. */
const BLUR = 2
const MOST_SLOTS = 64

export default feature({
  prepare(player) {
    player.role.skills ??= {}
    for (const id of unlearned(player)) player.role.skills[id] = { lv: 1, exp: 0 }
    const now = player.game.now()
    return {
      skillList: Object.entries(player.role.skills).map(([id, { lv, exp, until }]) => ({
        id: fullId(id, lv),
        currentExp: exp,
        time: Math.max(0, ((player.ready.get(Number(id)) ?? 0) - now) / 1000),
        lefttime: until ? until - now : 0,
      })),
      buffers: player.buffs.list,
      quickBarList: player.role.quickBar ?? [],
    }
  },

  grew(player) {
    for (const id of unlearned(player)) giveSkill(player, id)
  },

  turn(player, now) {
    for (const [id, { lv, until }] of Object.entries(player.role.skills ?? {}))
      if (until && until <= now) {
        delete player.role.skills?.[id]
        player.send(ProtoId.S_608, { id: fullId(id, lv), type: 1 })
      }
  },

  requests: {
    [ProtoId.C_601](player, wish) {
      const skill = row('SkillCfg', wish.skillId)
      if (!skill || player.role.skills?.[skill.id]?.lv !== skill.lv) throw new Refusal('e_skill')
      if (player.isDead) throw new Refusal('e_dead')
      const isDone = wish.mapId === player.region?.map && use(player, skill, wish)
      if (isDone) practise(player, skill)
      // the client's figure has already rushed off
      else if (skill.action?.[4]) player.walk.correct()
    },

    [ProtoId.C_607](player, { strValue: id }) {
      const skill = row('SkillCfg', id)
      const held = skill && player.role.skills?.[skill.id]
      if (!held || held.lv !== skill.lv) throw new Refusal('e_skill')
      if (!rise(player, skill, held)) throw new Refusal('e_notget')
    },

    [ProtoId.C_513]({ role }, { list }) {
      role.quickBar = list.filter(({ strValue }) => strValue).slice(0, MOST_SLOTS)
    },
  },
})

const fullId = (id: string | number, lv: number) => `${id}${String(lv).padStart(3, '0')}`

/** The skills that one has at this level and lacks. */
function unlearned({ role }: Player): number[] {
  return table('SkillCfg')
    .filter(
      ({ id, lv, vocation, needLv = Number.POSITIVE_INFINITY }) =>
        lv === 1 && vocation === role.job && needLv <= role.lv && !role.skills?.[id],
    )
    .map(({ id }) => id)
}

/** Gives a skill, for so many ms or for good. */
export function giveSkill(player: Player, id: number, lv = 1, time = 0): void {
  if (!row('SkillCfg', fullId(id, lv))) throw new Refusal('e_skill')
  player.role.skills = {
    ...player.role.skills,
    [id]: { lv, exp: 0, ...(time && { until: player.game.now() + time }) },
  }
  player.send(ProtoId.S_608, { id: fullId(id, lv), type: 0, status: time ? 1 : 0, lefttime: time || -1 })
}

/** Uses a skill when that can be. What comes too early or too late by a moment simply does not happen. */
function use(player: Player, skill: SkillRow, wish: SkillUse): boolean {
  const { cd, mp = 0, waitPCD, needTarget, targetRule, action } = skill
  const { ready, region } = player
  const now = player.game.now()
  if (
    !region ||
    !player.canStrike ||
    (waitPCD && isTooEarly(ready.get(0), now)) ||
    isTooEarly(ready.get(skill.id), now)
  )
    return false
  const entity = region.entities.get(wish.targetId)
  const target = entity instanceof Fighter && !entity.isDead ? entity : undefined
  if (needTarget && !(target && mayHarm(player, target))) return false
  const aim = { x: wish.targetX, y: wish.targetY }
  if (targetRule !== 0 && distance(player, aim) > skill.distance + BLUR) return false
  if (action?.[4] && !isOpen(player, aim)) return false
  if (player.mp < mp) throw new Refusal('e_mp')

  ready.set(0, Math.max(now, ready.get(0) ?? 0) + PAUSE)
  if (cd) ready.set(skill.id, Math.max(now, ready.get(skill.id) ?? 0) + cd)
  if (mp) recover(player, 0, -mp)
  player.dir = wish.angle & 7
  cast(player, skill, { ...aim, target, wished: wish.list })
  return true
}

const isTooEarly = (ready = 0, now: number) => ready - now > BUNCH

/** Whether one can rush there in a straight line. */
function isOpen(player: Player, to: Cell): boolean {
  const { grid } = player.region ?? {}
  if (!grid || grid.isBlocked(to.x, to.y)) return false
  let cell: Cell = player
  while (cell.x !== to.x || cell.y !== to.y) {
    cell = next(cell, directionTo(cell, to))
    if (grid.isBlocked(cell.x, cell.y)) return false
  }
  return true
}

/** Skills rise with use. */
function practise(player: Player, skill: SkillRow): void {
  const held = player.role.skills?.[skill.id]
  if (!held || !skill.lvUpCost) return
  held.exp++
  if (!rise(player, skill, held)) player.send(ProtoId.S_615, { strValue: skill.realId, intValue: held.exp })
}

function rise(player: Player, { id, lv, lvUpCost, lvUpCostPars }: SkillRow, held: Held): boolean {
  const practice = Number(lvUpCostPars?.[lvUpCost?.indexOf('spendShuLianDu') ?? -1])
  if (!(held.exp >= practice)) return false
  Object.assign(held, { lv: lv + 1, exp: 0 })
  player.send(ProtoId.S_607, { strValue: fullId(id, lv + 1) })
  return true
}

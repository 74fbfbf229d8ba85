// Smaller attributes ("edges") that decide fights besides life, attack and armour, and what they do.
import { findRow } from '../../content/tables'
import { JOB } from '../../src/config/enums'
import type { Fighter } from './Fighter'

/** The attributes by the names that gear and growth use, with the names under which the character window shows them. */
export const edges = {
  /** Points of luck: each raises the chance of the highest damage. */
  lucky: 'lucky',
  /** Lowers the chance that a blow against the fighter is critical. */
  kangBaoJi: 'kangBaoJi',
  /** Lowers the extra damage of critical blows against the fighter: by a share, and by a number of points. */
  baoJiMianShangRate: 'baoJiMianShang',
  renXingValue: 'renXing',
  /** More damage by skills that have a cooldown. */
  damageSkill: 'damageSkill',
  /** More damage to monsters, and less damage by them. */
  bossZengShangRate: 'bossZengShangRate',
  reductionBossHarm: 'reductionBossHarm',
  /** More damage to players, and less damage by them. */
  pkZengShangRate: 'pkZengShangRate',
  pkJianShangRate: 'pkJianShangRate',
  /** More damage to warriors, mages and taoists, and less damage by them. */
  zsZengShang: 'zsZengShang',
  fsZengShang: 'fsZengShang',
  dsZengShang: 'dsZengShang',
  zsJianShang: 'zsJianShang',
  fsJianShang: 'fsJianShang',
  dsJianShang: 'dsJianShang',
  /** The chance that a blow numbs its target, and by how much the fighter lowers that of others. */
  maBiRate: 'maBi',
  kangMaBi: 'kangMaBi',
  /** The life that a critical blow gives to the attacker, and by how much the fighter lowers that of others. */
  xiHpValue: 'xiHp',
  kangXiHpValue: 'kangXiHp',
  /** Cuts: their damage, an additional chance of them, and the share by which their damage is raised. */
  qieGeDamageValue: 'qieGeDamage',
  qieGeDamageLv: 'qieGeDamageLv',
  qieGeDamageRate: 'qieGeDamageRate',
} as const
/** The name of a smaller attribute. */
export type Edge = keyof typeof edges
export type Edges = Readonly<Partial<Record<Edge, number>>>

/** A fighter's attribute. Summoned creatures have those of their master. */
export const edgeOf = ({ master }: Fighter, edge: Edge): number => master.force.edges?.[edge] ?? 0

/** The attributes that increase the damage against a class, and that reduce the damage by it. */
const duelEdges: Record<JOB, { readonly more: Edge; readonly less: Edge }> = {
  [JOB.ZHANSHI]: { more: 'zsZengShang', less: 'zsJianShang' },
  [JOB.FASHI]: { more: 'fsZengShang', less: 'fsJianShang' },
  [JOB.DAOSHI]: { more: 'dsZengShang', less: 'dsJianShang' },
}

/** The part of the damage that always remains, whatever the target's resistances. */
export const LEAST_DAMAGE = 0.1

/** The factor of the damage by the attacker's bonuses and the target's resistances. */
export function edgeFactor(from: Fighter, to: Fighter): number {
  const [attacker, bearer] = [from.master.job, to.master.job]
  const isDuel = attacker !== undefined && bearer !== undefined
  const bonus = isDuel
    ? edgeOf(from, 'pkZengShangRate') + edgeOf(from, duelEdges[bearer].more)
    : edgeOf(from, 'bossZengShangRate')
  const resistance = isDuel
    ? edgeOf(to, 'pkJianShangRate') + edgeOf(to, duelEdges[attacker].less)
    : edgeOf(to, 'reductionBossHarm')
  return (1 + bonus) * Math.max(LEAST_DAMAGE, 1 - resistance)
}

/** The factor of a skill's damage. Only skills with a cooldown have the bonus; all others are plain blows. */
export const skillFactor = (from: Fighter, skillId = ''): number =>
  1 + (findRow('SkillCfg', skillId)?.cd ? edgeOf(from, 'damageSkill') : 0)

// ---- critical blows ----

/** How much stronger a critical blow is; 0.6 is 60%. */
export const CRITICAL = 0.6
/** The damage of a critical blow, from that of an ordinary one. Resistances reduce only what it has more. */
export function critical(ordinary: number, to: Fighter, power: number): number {
  const raised = ordinary * (1 + CRITICAL * (1 - edgeOf(to, 'baoJiMianShangRate')))
  return Math.max(ordinary, raised - edgeOf(to, 'renXingValue') * power)
}

// ---- luck ----

/** The chance of the highest possible damage for each point of luck; 0.01 is 1%. */
const LUCK = 0.01
/** Draws whether luck gives a blow the highest damage of the attack's range. */
export const isBest = (from: Fighter, random: () => number): boolean => {
  const luck = edgeOf(from, 'lucky')
  return luck > 0 && random() < luck * LUCK
}

// ---- cuts ----

/** The chance of a cut that any cutting damage brings; 0.1 is 10%. */
const CUT_CHANCE = 0.1
/** The chance that a blow cuts; 0.1 is 10%. */
export const chanceOfCut = ({ qieGeDamageValue = 0, qieGeDamageLv = 0 }: Edges): number =>
  qieGeDamageLv + (qieGeDamageValue > 0 ? CUT_CHANCE : 0)
/** Draws the cutting damage of a blow, which ignores armour; 0 if it doesn't cut. */
export function cutBy(from: Fighter, random: () => number): number {
  const { edges: own } = from.master.force
  if (!own?.qieGeDamageValue || random() >= chanceOfCut(own)) return 0
  return own.qieGeDamageValue * (1 + (own.qieGeDamageRate ?? 0))
}

// ---- numbness ----

/** The state of numbness, with its duration in ms. */
const NUMB = ['MaBi', 1_000] as const
/** Ms after a numbness began for which its victim can't be numbed again. */
const NUMB_PROOF = 10_000
/** Draws whether a blow numbs its target. Those that can't be pushed, like bosses, can't be numbed either. */
export function benumb(from: Fighter, to: Fighter): void {
  const { game } = to.region ?? {}
  const chance = edgeOf(from, 'maBiRate') - edgeOf(to, 'kangMaBi')
  if (!game || chance <= 0 || !to.canBePushed || game.now() < to.numbProofUntil) return
  if (game.settings.random() >= chance) return
  to.numbProofUntil = game.now() + NUMB_PROOF
  to.buffs.add(...NUMB, from)
}

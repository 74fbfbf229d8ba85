// Smaller attributes ("edges") that decide fights besides life, attack and armour, and what they do.
import { findRow } from '../../content/tables'
import { JOB } from '../../src/config/enums'
import type { Fighter } from './Fighter'

/**
 * The attributes by the names that gear and growth use, with the names under which the character window shows them. The
 * values are shares (0.1 is 10%), except for points of luck, and for the amounts in names that end with "Value".
 */
export const edges = {
  /** Points of luck: each raises the chance of the highest damage. */
  lucky: 'lucky',
  /** Lowers the chance that a blow against the fighter is critical. */
  kangBaoJi: 'kangBaoJi',
  /** Lowers the extra damage of critical blows against the fighter, by a share. */
  baoJiMianShangRate: 'baoJiMianShang',
  /** Lowers the extra damage of critical blows against the fighter, by a number of points. */
  renXingValue: 'renXing',
  /** More damage by skills that have a cooldown. */
  damageSkill: 'damageSkill',
  /** More damage to monsters. */
  bossZengShangRate: 'bossZengShangRate',
  /** Less damage by monsters. */
  reductionBossHarm: 'reductionBossHarm',
  /** More damage to players. */
  pkZengShangRate: 'pkZengShangRate',
  /** Less damage by players. */
  pkJianShangRate: 'pkJianShangRate',
  /** More damage to warriors. */
  zsZengShang: 'zsZengShang',
  /** More damage to mages. */
  fsZengShang: 'fsZengShang',
  /** More damage to taoists. */
  dsZengShang: 'dsZengShang',
  /** Less damage by warriors. */
  zsJianShang: 'zsJianShang',
  /** Less damage by mages. */
  fsJianShang: 'fsJianShang',
  /** Less damage by taoists. */
  dsJianShang: 'dsJianShang',
  /** The chance that a blow numbs its target. */
  maBiRate: 'maBi',
  /** Lowers the chance that a blow numbs the fighter. */
  kangMaBi: 'kangMaBi',
  /** The life that a critical blow gives to the attacker. */
  xiHpValue: 'xiHp',
  /** Lowers the life that a critical blow against the fighter gives to the attacker. */
  kangXiHpValue: 'kangXiHp',
  /** The damage of cuts, which some blows do besides their own. */
  qieGeDamageValue: 'qieGeDamage',
  /** An additional chance of cuts. */
  qieGeDamageLv: 'qieGeDamageLv',
  /** The share by which the damage of cuts is raised. */
  qieGeDamageRate: 'qieGeDamageRate',
} as const
/** The name of a smaller attribute. */
export type Edge = keyof typeof edges
/** A fighter's smaller attributes; those that he lacks are left out. */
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
/** Draws whether a blow numbs its target. */
export function benumb(from: Fighter, to: Fighter): void {
  const { game } = to.region ?? {}
  const chance = edgeOf(from, 'maBiRate') - edgeOf(to, 'kangMaBi')
  if (!game || chance <= 0 || !to.canBeNumbed || game.now() < to.numbProofUntil) return
  if (game.settings.random() >= chance) return
  to.numbProofUntil = game.now() + NUMB_PROOF
  to.buffs.add(...NUMB, from)
}

// The rules by which systems open. Each open type has a rule, and each change knows which rows it may concern.
import { ATT } from '../../config/ATT'
import type { SysOpenRow } from '../tables'

/** The kinds of rules by which systems open: the `openType` of their rows. The brackets list the row's `openPars`. */
export enum OpenType {
  /** From a level on: [level]. */
  LEVEL = 0,
  /** After a task: [task]. */
  TASK_FINISHED = 2,
  /** As soon as a task is accepted: [task]. */
  TASK_ACCEPTED = 3,
  /** From a day of the server on: [day, level]. */
  FROM_DAY = 7,
  /** Up to a day of the server: [day, level]. */
  UNTIL_DAY = 8,
  /** For the members of a guild: [level of the guild]. It has no rule here: `triggerByFamilyLv` opens such systems. */
  GUILD = 14,
  /** [day, level of the ascension]. */
  ASCENSION = 15,
  /** [VIP level]. */
  VIP = 16,
  /** For paying players: [day, total of the payments in cents]. */
  PAYMENTS = 17,
  /** For paying players or a VIP level: [day, total of the payments in yuan, VIP level]. */
  PAYMENTS_OR_VIP = 18,
  /** [first day, last day, level]. */
  BETWEEN_DAYS = 20,
  /** [unused, first level, level at which it is closed again]. */
  BETWEEN_LEVELS = 24,
  /** [day, number of rebirths]. */
  REBIRTHS = 26,
  /** [day, level, level of the soul]. */
  SOUL = 27,
  /** [day, level, number of rebirths]. */
  LEVEL_AND_REBIRTHS = 28,
  /** For game masters: [level, their `gm` level]. */
  GAME_MASTERS = 29,
  /** While hidden weapons are offered to the player: []. */
  HIDDEN_WEAPONS = 30,
  /** While the player may invest: [day, level among gods and demons]. */
  INVESTMENTS = 31,
  /** [day, level among gods and demons]. */
  GODS_AND_DEMONS = 32,
}

/** The first three parameters of a row. */
type Numbers = readonly [number, number, number]

/** Open types whose second parameter is a level that may be missing. */
const FROM_ANY_LEVEL = [OpenType.FROM_DAY, OpenType.UNTIL_DAY, OpenType.ASCENSION]

/** A parameter as a number, since tables may contain texts. A missing one is NaN by default, which no value reaches. */
const numberAt = ({ openPars }: SysOpenRow, position: number, missing = Number.NaN): number =>
  Number(openPars?.[position] ?? missing)
const numbersOf = (row: SysOpenRow): Numbers => [
  numberAt(row, 0),
  numberAt(row, 1, FROM_ANY_LEVEL.includes(row.openType) ? 0 : Number.NaN),
  numberAt(row, 2),
]

/** The values of a player that the rules need. The server uses the same rules for all players. */
export interface Standing {
  readonly level: number
  /**
   * The level up to which systems of the type `LEVEL` have opened. After offline hunting the remaining ones open one by
   * one.
   */
  readonly openedLevel: number
  /** The day since the server's opening; the first one is 1. */
  readonly day: number
  /** His level as a game master; 0 for players. */
  readonly gm: number
  /** The level of his ascension. */
  readonly feishengLv: number
  /** His level among gods and demons. */
  readonly verediLv: number
  /** The value of an attribute; 0 if he doesn't have it. */
  value(att: ATT): number
  hasFinished(task: string): boolean
  /** Whether he is working on the task. */
  holds(task: string): boolean
  /** Whether hidden weapons are offered to him at the moment. */
  isOfferedWeapons(): boolean
  /** Whether an investment plan is running. */
  mayInvest(): boolean
}

/** The three sponsorships (赞助). Each attribute is 1 once the player has it. */
const sponsorships = [ATT.attr_huangjin_vip, ATT.attr_zuanshi_vip, ATT.attr_wangzhe_vip]
/** The value of `zanZhuLuckyStatus` after the player has claimed his title. */
const CLAIMED = 2

/** Offers that open at a level, each with a further condition. They close once that is no longer met. */
export const offers: Record<string, (player: Standing) => boolean> = {
  // the rewards for the first payment, which open with it
  so_firstrecharge: player => player.value(ATT.attr_ZRMB) > 0,
  // no level opens it; the game has no such system now
  so_chaozhigift: () => false,
  // until the player has all sponsorships
  so_zanzhu: player => sponsorships.some(each => player.value(each) !== 1),
  // until he has claimed the title for having all of them
  so_xingyunxing: player => player.value(ATT.zanZhuLuckyStatus) !== CLAIMED,
}

/** The rules. Their parameters are those in the row, as `OpenType` lists them. */
const rules: Record<number, (player: Standing, pars: Numbers, row: SysOpenRow) => boolean> = {
  // a system that has moved to a higher level stays open to players who had reached its former one (`settled`)
  [OpenType.LEVEL]: (player, [lv], { id, settled = lv }) =>
    (player.openedLevel >= lv || player.value(ATT.settledLevel) >= settled) && (offers[id]?.(player) ?? true),
  [OpenType.TASK_FINISHED]: (player, _, row) => player.hasFinished(taskOf(row)),
  [OpenType.TASK_ACCEPTED]: (player, _, row) => player.hasFinished(taskOf(row)) || player.holds(taskOf(row)),
  [OpenType.FROM_DAY]: ({ day, level }, [from, lv]) => day >= from && level >= lv,
  [OpenType.UNTIL_DAY]: ({ day, level }, [to, lv]) => day <= to && level >= lv,
  [OpenType.ASCENSION]: ({ day, feishengLv }, [from, lv]) => day >= from && feishengLv >= lv,
  [OpenType.VIP]: (player, [vip]) => player.value(ATT.net_vip) >= vip,
  [OpenType.PAYMENTS]: (player, [from, cents]) => player.day >= from && player.value(ATT.attr_ZRMB) >= cents,
  [OpenType.PAYMENTS_OR_VIP]: (player, [from, yuan, vip]) =>
    player.day >= from && (player.value(ATT.attr_ZRMB) / 100 >= yuan || player.value(ATT.net_vip) >= vip),
  [OpenType.BETWEEN_DAYS]: ({ day, level }, [from, to, lv]) => day >= from && day <= to && level >= lv,
  [OpenType.BETWEEN_LEVELS]: ({ level }, pars) => isBetweenLevels(pars, level),
  [OpenType.REBIRTHS]: (player, [from, rebirths]) =>
    player.day >= from && player.value(ATT.net_zslevel) >= rebirths,
  [OpenType.SOUL]: (player, [from, lv, soul]) =>
    player.day >= from && player.level >= lv && player.value(ATT.net_yuanshen_lv) >= soul,
  [OpenType.LEVEL_AND_REBIRTHS]: (player, [from, lv, rebirths]) =>
    player.day >= from && player.level >= lv && player.value(ATT.net_zslevel) >= rebirths,
  [OpenType.GAME_MASTERS]: (player, [lv, gm]) => player.level >= lv && player.gm === gm,
  [OpenType.HIDDEN_WEAPONS]: player => player.isOfferedWeapons(),
  [OpenType.INVESTMENTS]: (player, [from, lv]) =>
    player.day >= from && player.verediLv >= lv && player.mayInvest(),
  [OpenType.GODS_AND_DEMONS]: ({ day, verediLv }, [from, lv]) => day >= from && verediLv >= lv,
}

const taskOf = ({ openPars }: SysOpenRow): string => String(openPars?.[0])
const isBetweenLevels = ([, from, below]: Numbers, level: number): boolean => from <= level && level < below

/** Whether a system's rule is met. Systems whose type has no rule are opened by other code. */
export function meetsRule(row: SysOpenRow, player: Standing): boolean {
  const { openEquip } = row
  if (openEquip && player.value(ATT[openEquip]) === 1) return true
  return rules[row.openType]?.(player, numbersOf(row), row) ?? false
}

/** Whether the player has the level for a system, which only has to wait for its turn. */
export function isNext(row: SysOpenRow, { level, openedLevel }: Standing): boolean {
  const needed = numberAt(row, 0)
  return row.openType === OpenType.LEVEL && openedLevel < needed && needed <= level
}

// ---- the systems that a change may open ----

/** Whether a change concerns a row, so that it must be checked again. */
export type Concern = (row: SysOpenRow) => boolean

/** The rows of some open types, for changes that aren't compared with the parameters. */
export const ofTypes =
  (...types: number[]): Concern =>
  row =>
    types.includes(row.openType)

/** The rows that a new value may open. For each open type there is a test of the row's parameters and the value. */
const about =
  (types: Record<number, (pars: Numbers, value: number) => boolean>) =>
  (value: number): Concern =>
  row =>
    types[row.openType]?.(numbersOf(row), value) ?? false

/**
 * The rows that a new level concerns. Each level is reported, so most rows are only checked at exactly theirs. Where the
 * test is `<=` they are checked at every level from theirs on.
 */
export const aboutLevel = about({
  [OpenType.LEVEL]: ([needed], level) => needed === level,
  [OpenType.FROM_DAY]: ([, needed], level) => needed === level,
  [OpenType.UNTIL_DAY]: ([, needed], level) => needed === level,
  [OpenType.BETWEEN_DAYS]: ([, , needed], level) => needed === level,
  [OpenType.BETWEEN_LEVELS]: isBetweenLevels,
  [OpenType.SOUL]: ([, needed], level) => needed <= level,
  [OpenType.LEVEL_AND_REBIRTHS]: ([, needed], level) => needed <= level,
  [OpenType.GAME_MASTERS]: ([needed], level) => needed === level,
})
export const aboutVip = about({
  [OpenType.VIP]: ([needed], vip) => needed <= vip,
  [OpenType.PAYMENTS_OR_VIP]: ([, , needed], vip) => needed <= vip,
})
export const aboutGm = about({ [OpenType.GAME_MASTERS]: ([, needed], gm) => needed === gm })
export const aboutGuild = about({ [OpenType.GUILD]: ([needed], guildLevel) => needed <= guildLevel })

/** Open types whose rule has a first day. `UNTIL_DAY` has only a last one, so a new day never opens such a system. */
const dependsOnDay = ofTypes(
  OpenType.FROM_DAY,
  OpenType.ASCENSION,
  OpenType.PAYMENTS,
  OpenType.PAYMENTS_OR_VIP,
  OpenType.BETWEEN_DAYS,
  OpenType.REBIRTHS,
  OpenType.SOUL,
  OpenType.LEVEL_AND_REBIRTHS,
  OpenType.INVESTMENTS,
  OpenType.GODS_AND_DEMONS,
)
/** The rows that a new day of the server concerns. `level` is the player's. */
export const aboutDay =
  (level: number): Concern =>
  row =>
    dependsOnDay(row) || (row.openType === OpenType.BETWEEN_LEVELS && isBetweenLevels(numbersOf(row), level))

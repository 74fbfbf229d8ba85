// The rules by which systems open. Each open type has a rule, and each change knows which rows it may concern.
import { ATT } from '../../config/ATT'
import type { SysOpenRow } from '../tables'

type Numbers = readonly [number, number, number]

/** Open types whose second parameter is a level that may be missing. */
const FROM_ANY_LEVEL = [7, 8, 15]

/** A parameter as a number, since tables may contain texts. A missing one can't be reached by any value. */
const numberAt = ({ openPars }: SysOpenRow, i: number, missing = Number.NaN): number =>
  Number(openPars?.[i] ?? missing)
const numbersOf = (row: SysOpenRow): Numbers => [
  numberAt(row, 0),
  numberAt(row, 1, FROM_ANY_LEVEL.includes(row.openType) ? 0 : Number.NaN),
  numberAt(row, 2),
]

/** The values of a player that the rules need. The server uses the same rules for all players. */
export interface Standing {
  readonly level: number
  /** The level up to which systems have opened. After offline hunting the remaining ones open one by one. */
  readonly openedLevel: number
  /** The day since the server's opening; the first one is 1. */
  readonly day: number
  readonly gm: number
  /** The level of his ascension. */
  readonly feishengLv: number
  /** His level among gods and demons. */
  readonly verediLv: number
  value(att: ATT): number
  hasFinished(task: string): boolean
  holds(task: string): boolean
  /** Whether hidden weapons are offered to him at the moment. */
  isOfferedWeapons(): boolean
  mayInvest(): boolean
}

/** Membership cards. */
const cards = [ATT.attr_huangjin_vip, ATT.attr_zuanshi_vip, ATT.attr_wangzhe_vip]

/** Offers that open at a level, with the condition that something of them is left. */
export const offers: Record<string, (player: Standing) => boolean> = {
  // the rewards for the first payment
  so_firstrecharge: player => player.value(ATT.attr_ZRMB) > 0,
  // no level opens it, only its attribute (`openEquip`)
  so_chaozhigift: () => false,
  so_zanzhu: player => cards.some(card => player.value(card) !== 1),
  // until the player has claimed the title
  so_xingyunxing: player => player.value(ATT.zanZhuLuckyStatus) !== 2,
}

/** The rules by open type. Their parameters are those in the row. */
const rules: Record<number, (player: Standing, pars: Numbers, row: SysOpenRow) => boolean> = {
  // a system that has moved to a higher level stays open to players who had reached its former one (`settled`)
  0: (player, [lv], { id, settled = lv }) =>
    (player.openedLevel >= lv || player.value(ATT.settledLevel) >= settled) && (offers[id]?.(player) ?? true),
  2: (player, _, { openPars }) => player.hasFinished(String(openPars?.[0])),
  3: (player, _, { openPars }) =>
    player.hasFinished(String(openPars?.[0])) || player.holds(String(openPars?.[0])),
  7: ({ day, level }, [from, lv]) => day >= from && level >= lv,
  8: ({ day, level }, [to, lv]) => day <= to && level >= lv,
  15: ({ day, feishengLv }, [from, lv]) => day >= from && feishengLv >= lv,
  16: (player, [vip]) => player.value(ATT.net_vip) >= vip,
  17: (player, [from, total]) => player.day >= from && player.value(ATT.attr_ZRMB) >= total,
  18: (player, [from, total, vip]) =>
    player.day >= from && (player.value(ATT.attr_ZRMB) / 100 >= total || player.value(ATT.net_vip) >= vip),
  20: ({ day, level }, [from, to, lv]) => day >= from && day <= to && level >= lv,
  24: ({ level }, [, from, below]) => level >= from && level < below,
  26: (player, [from, lives]) => player.day >= from && player.value(ATT.net_zslevel) >= lives,
  27: (player, [from, lv, soul]) =>
    player.day >= from && player.level >= lv && player.value(ATT.net_yuanshen_lv) >= soul,
  28: (player, [from, lv, lives]) =>
    player.day >= from && player.level >= lv && player.value(ATT.net_zslevel) >= lives,
  29: (player, [lv, gm]) => player.level >= lv && player.gm === gm,
  30: player => player.isOfferedWeapons(),
  31: (player, [from, lv]) => player.day >= from && player.verediLv >= lv && player.mayInvest(),
  32: ({ day, verediLv }, [from, lv]) => day >= from && verediLv >= lv,
}

/** Whether a system's rule is met. Types without a rule, such as 14 for the guild's level, are opened by other code. */
export function meetsRule(row: SysOpenRow, player: Standing): boolean {
  const { openEquip } = row
  if (openEquip && player.value(ATT[openEquip]) === 1) return true
  return rules[row.openType]?.(player, numbersOf(row), row) ?? false
}

/** Whether the player has the level for a system, which only has to wait for its turn. */
export const isNext = ({ openType, openPars }: SysOpenRow, { level, openedLevel }: Standing): boolean =>
  openType === 0 && openedLevel < Number(openPars?.[0]) && Number(openPars?.[0]) <= level

// ---- the systems that a change may open ----

/** Whether a change concerns a row, so that it must be checked again. */
export type Concern = (row: SysOpenRow) => boolean

export const ofTypes =
  (...types: number[]): Concern =>
  row =>
    types.includes(row.openType)

/** Makes a `Concern` from the tests by open type, which compare the parameters with the new value. */
const about =
  (types: Record<number, (pars: Numbers, value: number) => boolean>) =>
  (value: number): Concern =>
  row =>
    types[row.openType]?.(numbersOf(row), value) ?? false

const first = ([p]: Numbers, reached: number) => p === reached
const second = ([, p]: Numbers, reached: number) => p === reached
const within = ([, from, below]: Numbers, lv: number) => from <= lv && lv < below

/** The rows that a new level concerns. Each level is reported, so most rows wait for exactly theirs. */
export const aboutLevel = about({
  0: first,
  7: second,
  8: second,
  20: ([, , p], lv) => p === lv,
  24: within,
  27: ([, p], lv) => p <= lv,
  28: ([, p], lv) => p <= lv,
  29: first,
})
export const aboutVip = about({ 16: ([p], vip) => p <= vip, 18: ([, , p], vip) => p <= vip })
export const aboutGm = about({ 29: second })
export const aboutGuild = about({ 14: ([p], lv) => p <= lv })

/** Open types that depend on the server's day. */
const dayRules = ofTypes(7, 15, 17, 18, 20, 26, 27, 28, 31, 32)
export const aboutDay =
  (level: number): Concern =>
  row =>
    dayRules(row) || (row.openType === 24 && within(numbersOf(row), level))

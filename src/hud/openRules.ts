// When features open: each open type has its rule, and each change that a rule depends on knows which rows to look at.
import { ATT } from '../config/ATT'
import { GameAPI } from '../core/GameAPI'
import { activeManager } from '../core/needs'
import { ServerTimeUtils } from '../core/ServerTimeUtils'
import type { SysOpenRow } from './tables'

type Numbers = readonly [number, number, number]

/** Of these the second parameter is a level that may be left out. */
const FROM_ANY_LEVEL = [7, 8, 15]

/** The parameters as numbers; tables may write them as texts. One that is missing is never reached. */
function numbersOf({ openType, openPars }: SysOpenRow): Numbers {
  const at = (i: number, missing = Number.NaN) => Number(openPars?.[i] ?? missing)
  return [at(0), at(1, FROM_ANY_LEVEL.includes(openType) ? 0 : Number.NaN), at(2)]
}

// ---- the player now ----

const value = (att: ATT): number => Number(GameAPI.getPlayerValue(att) ?? 0)
const level = (): number => GameAPI.selfData?.level ?? 0
const day = (): number => ServerTimeUtils.getOpenServerDay()
const recharged = (): number => value(ATT.attr_ZRMB)
const cards = [ATT.attr_huangjin_vip, ATT.attr_zuanshi_vip, ATT.attr_wangzhe_vip]

/** Offers that open with a level, if something else holds as well. */
const offers: Record<string, () => boolean> = {
  so_firstrecharge: () => recharged() > 0,
  so_chaozhigift: () => false,
  so_zanzhu: () => cards.some(card => value(card) !== 1),
}

const rules: Record<number, (pars: Numbers, row: SysOpenRow) => boolean> = {
  0: ([lv], { id }) => level() >= lv && (offers[id]?.() ?? true),
  2: (_, { openPars }) => hasFinished(openPars?.[0]),
  3: (_, { openPars }) => hasFinished(openPars?.[0]) || holds(openPars?.[0]),
  7: ([from, lv]) => day() >= from && level() >= lv,
  8: ([to, lv]) => day() <= to && level() >= lv,
  15: ([from, lv]) => day() >= from && GameAPI.feishengLv >= lv,
  16: ([vip]) => value(ATT.net_vip) >= vip,
  17: ([from, total]) => day() >= from && recharged() >= total,
  18: ([from, total, vip]) => day() >= from && (recharged() / 100 >= total || value(ATT.net_vip) >= vip),
  20: ([from, to, lv]) => day() >= from && day() <= to && level() >= lv,
  24: ([, from, below]) => level() >= from && level() < below,
  26: ([from, lives]) => day() >= from && value(ATT.net_zslevel) >= lives,
  27: ([from, lv, soul]) => day() >= from && level() >= lv && value(ATT.net_yuanshen_lv) >= soul,
  28: ([from, lv, lives]) => day() >= from && level() >= lv && value(ATT.net_zslevel) >= lives,
  29: ([lv, gm]) => level() >= lv && GameAPI.selfData?.gm === gm,
  30: () => GameAPI.selfData?.timeLimitAnQiInfos.some(offer => offer.intValue === 0) ?? false,
  31: ([from, lv]) =>
    day() >= from && GameAPI.verediLv >= lv && (activeManager.smtouziIsShow()?.length ?? 0) > 0,
  32: ([from, lv]) => day() >= from && GameAPI.verediLv >= lv,
}

const hasFinished = (task: unknown) => GameAPI.selfData?.finishTaskList.has(String(task)) ?? false
const holds = (task: unknown) => GameAPI.selfData?.tasks.has(String(task)) ?? false

/** Types without a rule, such as 14 for the guild's level, are opened by whoever knows. */
export function meetsRule(row: SysOpenRow): boolean {
  const { openEquip } = row
  if (openEquip && GameAPI.getPlayerValue(ATT[openEquip]) === 1) return true
  return rules[row.openType]?.(numbersOf(row), row) ?? false
}

// ---- what a change may open ----

/** Whether a row has to be looked at again. */
export type Concern = (row: SysOpenRow) => boolean

export const ofTypes =
  (...types: number[]): Concern =>
  row =>
    types.includes(row.openType)

/** By open type, whether the parameters have to do with the new value. */
const about =
  (types: Record<number, (pars: Numbers, value: number) => boolean>) =>
  (value: number): Concern =>
  row =>
    types[row.openType]?.(numbersOf(row), value) ?? false

const first = ([p]: Numbers, reached: number) => p === reached
const second = ([, p]: Numbers, reached: number) => p === reached
const within = ([, from, below]: Numbers, lv: number) => from <= lv && lv < below

/** Each level that the player passes is told, so most rows wait for exactly theirs. */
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

const dayRules = ofTypes(7, 15, 17, 18, 20, 26, 27, 28, 31, 32)
export const aboutDay: Concern = row =>
  dayRules(row) || (row.openType === 24 && within(numbersOf(row), level()))

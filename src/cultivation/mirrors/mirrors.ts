// The levels of the player's mirrors, and what they give together.
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager } from '../../core/MagicManager'
import { rows } from '../../core/rowQueries'
import { ItemIndex } from '../../items/things/ItemConst'
import { checkItemEnough, getRealItems } from '../../items/things/queries'
import { canStep, levelOf } from '../growth/growing'
import type { MirrorLevelRow, MirrorRow } from './tables'
import { mirror } from './track'

/** A parameter of the mirrors (`BaoJianConstCfg`); empty if there is none. */
export const constant = (name: string): string =>
  String(DataManager.getData('BaoJianConstCfg', name)?.value ?? '')
/** The levels of all of the player's mirrors together. */
export const totalLevel = (): number => GameAPI.me.getBaoJianAllLv()

/** The row of a mirror at a level. */
export const getBaoJianCfgByLevel = (id: string, lv: number): MirrorLevelRow | undefined =>
  DataManager.getData('BaoJianUpCfg', `${id}_${lv}`)
/** The highest level of a mirror. */
export const getBaoJianIsMaxLv = (id: string): number =>
  Math.max(0, ...rows('BaoJianUpCfg').flatMap(row => (row.baojian_id === id ? row.lv : [])))

/** The mirrors that the window shows, grouped by rarity from the most common to the rarest. */
export function fifltShowBaoJianData(): MirrorRow[][] {
  const groups = new Map<number, MirrorRow[]>()
  for (const row of rows('BaoJianTypeCfg')) groups.set(row.type, [...(groups.get(row.type) ?? []), row])
  return [...groups].sort(([a], [b]) => a - b).map(([, group]) => group)
}

// ---- checks for red dots ----

/** Whether the player can raise the mirror. */
export function checkBaoJianCanUpById(id: string): boolean {
  const row = getBaoJianCfgByLevel(id, levelOf(mirror, id))
  return row !== undefined && totalLevel() >= row.needAllLv && canStep(mirror, id)
}
/** Whether the player has the tickets for that many draws from the treasury. */
export const checkSMBaoKuJackPot = (count = 1): boolean => checkItemEnough(constant('costItem'), count)
/** Whether drawn items wait in the treasury. */
export const checkSMBaoKuTiQu = (): boolean => getRealItems(ItemIndex.baoJianBag).length > 0

// ---- sums of attributes ----

/** What the window `BaoJianSultPanel` shows: the attributes of all mirrors, or the set bonus for their total level. */
export enum Summary {
  ATTRIBUTES = 0,
  SET_BONUS = 1,
}

/** A number as a text, or a range as [least, most]. */
type Value = string | number[]

/** Reads "5", "2%", "3-7", "3,7" or [3, 7] as one or two numbers. A percentage becomes a fraction of 1. */
function parseRange(value: unknown): number[] {
  const bounds = Array.isArray(value) ? value : String(value).replace(/(\d)-/g, '$1,').split(',')
  return bounds.map(bound =>
    String(bound).endsWith('%') ? Number.parseFloat(String(bound)) / 100 : Number(bound),
  )
}
/** Adds a value to a sum, and rounds it. Of ranges, the lower and the upper bounds are added. */
function add(sum: Value | undefined, value: unknown): Value {
  const before = sum === undefined ? [] : parseRange(sum)
  const total = parseRange(value).map((bound, i) => bound + (before[i] ?? before[0] ?? 0))
  return total.length > 1 ? total : String(Number((total[0] ?? 0).toFixed(3)))
}

/** The attributes that all of the player's mirrors give together. */
export function gainsOfAll(): [ids: string[], values: Value[]] {
  const sums = new Map<string, Value>()
  for (const { id, lv } of GameAPI.me.baoJianInfos) {
    const { magics = [], magicsPars = [] } = getBaoJianCfgByLevel(id, lv) ?? {}
    for (const [i, magic] of magics.entries()) sums.set(magic, add(sums.get(magic), magicsPars[i]))
  }
  return [[...sums.keys()], [...sums.values()]]
}

export interface GainLine {
  text: string
  color: string
}
/** A line of text for each attribute that players can see. */
export const linesOf = (ids: readonly string[], values: readonly unknown[]): GainLine[] =>
  ids
    .filter(id => MagicManager.isShowMagicId(id))
    .map(id => ({ id, value: values[ids.indexOf(id)] }))
    .map(({ id, value }) => ({
      text: MagicManager.getMagicAttrTxt(id, value, { join: ':' }),
      color: MagicManager.getMagicColorById(id),
    }))
    .filter(({ text }) => text !== '')

// What the player has of the mirrors, and what the tables say of them.
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager } from '../../core/MagicManager'
import { rows } from '../../core/rowQueries'
import { ItemIndex } from '../../items/things/ItemConst'
import { checkItemEnough, getRealItems } from '../../items/things/queries'
import { canStep, levelOf } from '../growth/growing'
import type { MirrorLevelRow, MirrorRow } from './tables'
import { mirror } from './track'

export const constant = (name: string): string =>
  String(DataManager.getData('BaoJianConstCfg', name)?.value ?? '')
export const totalLevel = (): number => GameAPI.me.getBaoJianAllLv()

export const getBaoJianCfgByLevel = (id: string, lv: number): MirrorLevelRow | undefined =>
  DataManager.getData('BaoJianUpCfg', `${id}_${lv}`)
export const getBaoJianIsMaxLv = (id: string): number =>
  Math.max(0, ...rows('BaoJianUpCfg').flatMap(row => (row.baojian_id === id ? row.lv : [])))

/** By their groups, the lowest first. */
export function fifltShowBaoJianData(): MirrorRow[][] {
  const groups = new Map<number, MirrorRow[]>()
  for (const row of rows('BaoJianTypeCfg')) groups.set(row.type, [...(groups.get(row.type) ?? []), row])
  return [...groups].sort(([a], [b]) => a - b).map(([, group]) => group)
}

// ---- what can be done now ----

export function checkBaoJianCanUpById(id: string): boolean {
  const row = getBaoJianCfgByLevel(id, levelOf(mirror, id))
  return row !== undefined && totalLevel() >= row.needAllLv && canStep(mirror, id)
}
export const checkSMBaoKuJackPot = (count = 1): boolean => checkItemEnough(constant('costItem'), count)
export const checkSMBaoKuTiQu = (): boolean => getRealItems(ItemIndex.baoJianBag).length > 0

// ---- what they give together ----

type Value = string | number[]

/** Bound by bound; a part of a hundred counts as that part of one. */
function add(sum: Value | undefined, value: unknown): Value {
  const ends = (value: unknown): number[] =>
    (Array.isArray(value) ? value : String(value).replace(/(\d)-/g, '$1,').split(',')).map(end =>
      String(end).endsWith('%') ? Number.parseFloat(String(end)) / 100 : Number(end),
    )
  const [own, more] = [sum === undefined ? [] : ends(sum), ends(value)]
  const all = more.map((end, i) => end + (own[i] ?? own[0] ?? 0))
  return all.length > 1 ? all : String(Number((all[0] ?? 0).toFixed(3)))
}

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
/** One line for each attribute that the player is shown. */
export const linesOf = (ids: readonly string[], values: readonly unknown[]): GainLine[] =>
  ids
    .filter(id => MagicManager.isShowMagicId(id))
    .map(id => ({ id, value: values[ids.indexOf(id)] }))
    .map(({ id, value }) => ({
      text: MagicManager.getMagicAttrTxt(id, value, { join: ':' }),
      color: MagicManager.getMagicColorById(id),
    }))
    .filter(({ text }) => text !== '')

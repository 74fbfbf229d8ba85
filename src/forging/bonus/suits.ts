// Bonuses for all slots of a container, which depend on the lowest of their levels.
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import type { LevelList } from '../levels/tracks'

/** The kinds of levels that have such a bonus. The last two are only for the gear of gods and demons (神魔). */
export enum SULTTYPE {
  /** Dominion (主宰). */
  zhuzai = 1,
  /** Enchanting (附魔). */
  fumo = 2,
  /** Refining (精炼). */
  jinglian = 3,
  /** Spirits (附灵). */
  fuling = 4,
}

interface Stage {
  /** The level that all slots need. */
  lv: number
  tips: string
  /** How many slots have reached it. */
  count: number
}
interface Suit {
  now: Stage | undefined
  next: Stage | undefined
}

type SuitTable =
  'EquipShenZhuangSuitCfg' | 'EquipLianHunSuitCfg' | 'SMJingLianSultCfg' | 'EquipCuiLianSultCfg'
/**
 * The list with the levels of each kind, and the table of its bonuses. Their names suggest other kinds, but this is
 * meant: levels of enchanting are in `jinglianList`, and gear of gods and demons uses the lists of ordinary gear in
 * other ways: that of tempering (`cuilianList`) for its refining, and that of awakening (`juexingList`) for its
 * spirits. `tracks` has all lists.
 */
const kinds: Record<SULTTYPE, readonly [list: LevelList, table: SuitTable]> = {
  [SULTTYPE.zhuzai]: ['zhuZaiList', 'EquipShenZhuangSuitCfg'],
  [SULTTYPE.fumo]: ['jinglianList', 'EquipLianHunSuitCfg'],
  [SULTTYPE.jinglian]: ['cuilianList', 'SMJingLianSultCfg'],
  [SULTTYPE.fuling]: ['juexingList', 'EquipCuiLianSultCfg'],
}

/** The reached stage of a bonus and the next one. Not every level has a stage. */
export function suitOf(type: SULTTYPE, weidu: number): Suit {
  const [list, table] = kinds[type]
  const levels = GameAPI.me[list].find(entry => entry.weidu === weidu)?.lvs
  const lowest = levels?.length ? Math.min(...levels) : 0
  const stages = rows(table)
    .filter(row => Number(row.weiDu) === weidu)
    .map(({ lv, tips = '' }) => ({
      lv: Number(lv),
      tips,
      count: levels?.filter(level => level >= Number(lv)).length ?? 0,
    }))
  return { now: stages.findLast(({ lv }) => lv <= lowest), next: stages.find(({ lv }) => lv > lowest) }
}

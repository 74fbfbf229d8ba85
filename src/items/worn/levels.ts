// What the slots of worn gear have been raised to. A level belongs to its slot, whatever is worn there.
import { GameAPI } from '../../core/GameAPI'
import { all, first, type Id } from '../../core/rowQueries'

/** Strengthened, enchanted, dominated, awakened, and how often it is still insured. */
type Kind = 'strenList' | 'jinglianList' | 'zhuZaiList' | 'juexingList' | 'touBaoList'

export const levelsOf = (kind: Kind, container: number): readonly number[] =>
  GameAPI.me[kind].find(({ weidu }) => weidu === container)?.lvs ?? []

/** 0 for a slot that wasn't raised yet. */
export const slotLevel = (kind: Kind, container: number, slot: number): number =>
  levelsOf(kind, container)[slot] ?? 0

/** What a slot has at a level of enchanting. */
export function getFumoCfg(weiDu: Id, part: Id, id: Id) {
  return first('EquipLianHunCfg', { weiDu, part, id: Number(id) })
}
export const getSMFumoCfg = getFumoCfg

/** How far the kills have brought a growing piece of equipment towards its next gift. */
export function getEquipGrowStr(weiDu: Id, part: Id, kills: number): string {
  let total = 0
  for (const row of all('EquipGrowCfg', { weiDu, part })) {
    const count = Number(row.count)
    total += count
    if (kills <= total) return `当前进度：击杀${row.desc}<br/>进度：${count - (total - kills)}/${count}`
  }
  return '当前进度：'
}

// The levels of equipment slots. A level belongs to the slot, whatever is worn there.
import { GameAPI } from '../../core/GameAPI'
import { all, first, type Id } from '../../core/rowQueries'

/**
 * What the levels of slots are for: strengthening (`strenList`), enchanting (`jinglianList`), dominion (`zhuZaiList`)
 * and awakening (`juexingList`). Those of `touBaoList` are the deaths that the insurance still covers.
 */
type Kind = 'strenList' | 'jinglianList' | 'zhuZaiList' | 'juexingList' | 'touBaoList'

/** The levels of all slots of a container. */
export const levelsOf = (kind: Kind, container: number): readonly number[] =>
  GameAPI.me[kind].find(({ weidu }) => weidu === container)?.lvs ?? []

/** The level of a slot; 0 if it was never raised. */
export const slotLevel = (kind: Kind, container: number, slot: number): number =>
  levelsOf(kind, container)[slot] ?? 0

/** The row of a slot at a level of enchanting. */
export function getFumoCfg(weiDu: Id, part: Id, id: Id) {
  return first('EquipLianHunCfg', { weiDu, part, id: Number(id) })
}
/** The same for the gear of gods and demons (神魔), whose rows are in the same table. Not in use. */
export const getSMFumoCfg = getFumoCfg

/** The text about a growing piece: how many kills it has towards its next stage. */
export function getEquipGrowStr(weiDu: Id, part: Id, kills: number): string {
  let killsOfStage = kills
  for (const row of all('EquipGrowCfg', { weiDu, part })) {
    const needed = Number(row.count)
    if (killsOfStage <= needed) return `当前进度：击杀${row.desc}<br/>进度：${killsOfStage}/${needed}`
    killsOfStage -= needed
  }
  return '当前进度：'
}

import { all, first, type Id } from '../../core/rowQueries'

export function getCuilianDatasByPlace(type: Id) {
  return all('EquipCuiLianSkillCfg', { type })
}
export function getCuiLianCfg(weiDu: Id, part: Id, id: Id) {
  return first('EquipCuiLianCfg', { weiDu, part, id })
}
export function getFumoCfg(weiDu: Id, part: Id, id: Id) {
  return first('EquipLianHunCfg', { weiDu, part, id: Number(id) })
}
export const getSMFumoCfg = getFumoCfg
export function getGemOpenData(weiDu: Id, place: Id) {
  return first('EquipGemOpenCfg', { weiDu, place })
}
export function getGemDataByLv(weiDu: Id, gemType: Id, gemLv: Id) {
  return first('EquipGemCfg', { weiDu, gemType, gemLv })
}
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

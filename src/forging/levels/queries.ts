import { all, first, type Id } from '../../core/rowQueries'

export function getCuilianDatasByPlace(type: Id) {
  return all('EquipCuiLianSkillCfg', { type })
}
export function getCuiLianCfg(weiDu: Id, part: Id, id: Id) {
  return first('EquipCuiLianCfg', { weiDu, part, id })
}
export function getGemOpenData(weiDu: Id, place: Id) {
  return first('EquipGemOpenCfg', { weiDu, place })
}
export function getGemDataByLv(weiDu: Id, gemType: Id, gemLv: Id) {
  return first('EquipGemCfg', { weiDu, gemType, gemLv })
}

import { all, first, type Id } from '../../core/rowQueries'

/** The skills that a slot gains by tempering (淬炼); `type` is its container and slot, such as "12_0". */
export function getCuilianDatasByPlace(type: Id) {
  return all('EquipCuiLianSkillCfg', { type })
}
/** A slot (`part`) at a level of tempering (`id`). */
export function getCuiLianCfg(weiDu: Id, part: Id, id: Id) {
  return first('EquipCuiLianCfg', { weiDu, part, id })
}
/** The prices of opening the gem holes of a slot. */
export function getGemOpenData(weiDu: Id, place: Id) {
  return first('EquipGemOpenCfg', { weiDu, place })
}
/** The gem of a type and a level. */
export function getGemDataByLv(weiDu: Id, gemType: Id, gemLv: Id) {
  return first('EquipGemCfg', { weiDu, gemType, gemLv })
}

import { DataManager } from '../../config/DataManager'
import { all, byId, type Id, rows } from '../../core/rowQueries'

export function getFamilyUpLvByLv(level: Id) {
  return DataManager.getData('FamilyUpLvCfg', level)
}
export function getGuildPurviewDataByLv(position: Id) {
  return DataManager.getData('FamilyPositionCfg', position)
}
export function getGameFamilydonations() {
  return rows('FamilyJuanxianCfg')
}
export function getAllHangHuiActive() {
  return rows('FamilyActiveCfg')
}
export function getFamilySkillByIdAndLv(id: Id, lv: Id) {
  return all('FamilySkillCfg', { id, lv }).at(-1)
}
export function getFamilySkillMaxLv(id: Id): number {
  return Math.max(0, ...all('FamilySkillCfg', { id }).map(row => Number(row.lv)))
}
/** The highest step of a skill that members of a guild of that level can learn. */
export function getFamilySkillCap(id: Id, guildLevel: number): number {
  return all('FamilySkillCfg', { id }).filter(({ lv, maxLv, needLv }) => lv < maxLv && needLv <= guildLevel)
    .length
}
/** The first row of each skill. */
export function getFamilyAllSkill() {
  return all('FamilySkillCfg', { lv: 0 }).sort(byId)
}

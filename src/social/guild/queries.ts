import { DataManager } from '../../config/DataManager'
import { all, byId, type Id, rows } from '../../core/rowQueries'

/** What a guild has at a level, and the price of the next one. */
export function getFamilyUpLvByLv(level: Id) {
  return DataManager.getData('FamilyUpLvCfg', level)
}
/** The name and the rights of a position. */
export function getGuildPurviewDataByLv(position: Id) {
  return DataManager.getData('FamilyPositionCfg', position)
}
/** The two kinds of donations. */
export function getGameFamilydonations() {
  return rows('FamilyJuanxianCfg')
}
/** The guild's activities. */
export function getAllHangHuiActive() {
  return rows('FamilyActiveCfg')
}
/** The row of a skill's level. If there are two, the later one counts. */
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

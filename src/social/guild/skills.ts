import { canStep, levelOf as trackLevel } from '../../cultivation/growth/growing'
import { FamilyManager } from './FamilyManager'
import { getFamilyAllSkill, getFamilySkillByIdAndLv } from './queries'
import { guildSkills } from './skillTrack'
import type { FamilySkillRow } from './tables'

/** The player's level of a skill. */
export const levelOf = ({ id }: Pick<FamilySkillRow, 'id'>): number => trackLevel(guildSkills, `${id}`)

/** Whether the player can learn the next step: the guild's level and his contribution are high enough. */
export function canLearn(skill: FamilySkillRow): boolean {
  const row = getFamilySkillByIdAndLv(skill.id, levelOf(skill))
  const guildLevel = FamilyManager.getFamilyInfoByKey('lv') ?? 0
  return !!row && guildLevel >= row.needLv && canStep(guildSkills, `${skill.id}`)
}
/** Whether the player can learn the next step of any skill of his guild. */
export const canLearnAny = (): boolean => FamilyManager.hasFamily() && getFamilyAllSkill().some(canLearn)

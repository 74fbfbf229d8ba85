import { contribution, FamilyManager } from './FamilyManager'
import { getFamilyAllSkill, getFamilySkillByIdAndLv } from './queries'
import type { FamilySkillRow } from './tables'

export const levelOf = ({ id }: Pick<FamilySkillRow, 'id'>): number =>
  FamilyManager.familySkillLvsMap.get(String(id)) ?? 0

/** The guild is far enough, and the player has contributed enough. */
export function canLearn(skill: FamilySkillRow): boolean {
  const level = levelOf(skill)
  const row = getFamilySkillByIdAndLv(skill.id, level)
  const guild = FamilyManager.getFamilyInfoByKey('lv') ?? 0
  return !!row && level < row.maxLv && guild >= row.needLv && contribution() >= row.costContribute
}
export const canLearnAny = (): boolean => FamilyManager.hasFamily() && getFamilyAllSkill().some(canLearn)

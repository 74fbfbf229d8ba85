import type { SkillRow } from '../combat/tables'
import { need } from '../engine/needs'

export interface OwnSkill {
  readonly lv: number
  readonly exp: number
  readonly model: SkillRow
}

type Id = string | number

export const skillManager = need('combat', {
  /** Nothing for a skill that the player hasn't learned. */
  getSkill: (_id: Id): OwnSkill | undefined => undefined,
  getSkillCfgByJob: (_job: number, _index: Id): SkillRow | undefined => undefined,
  getSkillCfgByPrefix: (_id: Id): SkillRow | undefined => undefined,
})

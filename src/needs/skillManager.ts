// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import type { SkillRow } from '../combat/tables'
import { need } from '../engine/needs'

interface OwnSkill {
  readonly lv: number
  readonly exp: number
  readonly model: SkillRow
}

type Id = string | number

export const skillManager = need('combat', {
  /** Nothing for a skill that the player hasn't learned. */
  getSkill: (_id: Id): OwnSkill | undefined => undefined,
  /** The skill at that place of the job. */
  getSkillCfgByJob: (_job: number, _index: Id): SkillRow | undefined => undefined,
  /** The lowest level of the skill with that base id. */
  getSkillCfgByPrefix: (_id: Id): SkillRow | undefined => undefined,
})

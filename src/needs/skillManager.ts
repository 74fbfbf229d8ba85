// Calls that the room `combat` fills in; see `src/engine/needs.ts`.
import type { SkillRow } from '../combat/tables'
import { need } from '../engine/needs'

interface OwnSkill {
  readonly lv: number
  readonly exp: number
  readonly model: SkillRow
}

type Id = string | number

/** The skills that the player has learned, and their rows. */
export const skillManager = need('combat', {
  /** A skill of the player; undefined if he hasn't learned it. */
  getSkill: (_id: Id): OwnSkill | undefined => undefined,
  /** The highest level of the skill at a place in the list of a class, as skill books name it. */
  getSkillCfgByJob: (_job: number, _index: Id): SkillRow | undefined => undefined,
  /** The lowest level of a skill. */
  getSkillCfgByPrefix: (_id: Id): SkillRow | undefined => undefined,
})

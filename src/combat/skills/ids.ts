// The ids of skills. Each level has a row of its own, with a full id: the skill's id, then the level in three digits.
type Id = string | number

const LEVEL_DIGITS = 3

/** The full id of a skill at a level. */
export const fullId = (id: Id, lv: number): string => `${id}${String(lv).padStart(LEVEL_DIGITS, '0')}`
/** The id of a skill without its level, by its full id. */
export const baseIdOf = (id: Id): string => String(id).slice(0, -LEVEL_DIGITS)

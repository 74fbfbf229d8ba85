// The levels of a guild (行会): how many members it can have, and how far they can raise their skills.
import { rows } from '../rows'
import { LEVELS, STEPS } from '../social/guilds'

/** The number of members that a guild of this level can have. */
export const roomOn = (level: number): number => 15 + level * 5

export default rows(
  'FamilyCfg',
  Array.from({ length: LEVELS }, (_, i) => i + 1).map(id => ({
    id,
    maxCount: roomOn(id),
    skilllv: id * STEPS,
  })),
)

import { rows } from '../rows'
import { LEVELS, STEPS } from '../social/guilds'

export const roomOn = (level: number): number => 15 + level * 5

export default rows(
  'FamilyCfg',
  Array.from({ length: LEVELS }, (_, i) => i + 1).map(id => ({
    id,
    maxCount: roomOn(id),
    skilllv: id * STEPS,
  })),
)

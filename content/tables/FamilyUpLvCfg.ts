// The levels of a guild (行会): the price of the next one, and what each gives to the members. `maxCount` is the same as in
// `FamilyCfg`, since the page about the guild reads it here.
import { rows } from '../rows'
import { bonus, costs, LEVELS } from '../social/guilds'
import { roomOn } from './FamilyCfg'

export default rows(
  'FamilyUpLvCfg',
  Array.from({ length: LEVELS }, (_, i) => {
    const cost = costs[i]
    return { id: i + 1, maxCount: roomOn(i + 1), ...(cost && { cost }), ...bonus(i + 1) }
  }),
)

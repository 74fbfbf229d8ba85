// The golden turtles, their king and guards (跨服争霸), at their initial strength. They grow with the players who come.
import { contest, guards, king, turtles } from '../pvp/turtles'
import { rows } from '../rows'
import { references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  // all turtles of a herd share a row
  [...turtles.slice(0, 1), king, ...guards.map(({ foe }) => foe)].map(({ row }) => row(contest.opens)),
)

import { contest, guards, king, turtles } from '../pvp/turtles'
import { rows } from '../rows'
import { references } from './MonsterCfg'

// As they are at first; they grow with those who come.
export default rows(
  'MonsterCfg',
  { references },
  [...turtles.slice(0, 1), king, ...guards.map(({ foe }) => foe)].map(({ row }) => row(contest.opens)),
)

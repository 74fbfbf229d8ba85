// The bosses of the guild's den and trial (行会首领, 行会试炼), at their initial strength. They grow with the players who come.
import { rows } from '../rows'
import { champions, elites, judge, king, levelAt } from '../social/guildHunts'
import { references } from './MonsterCfg'

export default rows(
  'MonsterCfg',
  { references },
  [...elites, king, ...champions, judge].map(({ row }) => row(levelAt(1))),
)

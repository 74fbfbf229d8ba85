import { rows } from '../rows'
import { champions, judge, king, levelAt, strongOnes } from '../social/guildHunts'
import { references } from './MonsterCfg'

// As they are at first; they grow with those who come.
export default rows(
  'MonsterCfg',
  { references },
  [...strongOnes, king, ...champions, judge].map(({ row }) => row(levelAt(1))),
)

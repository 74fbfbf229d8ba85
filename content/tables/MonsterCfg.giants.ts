import { patronA, patronB, titan } from '../bosses/giants'
import { beasts } from '../events/nian'
import { rows } from '../rows'
import { giant, nian, patrons } from '../world/events'
import { references } from './MonsterCfg'

// As they are at first; they grow with those who come.
export default rows('MonsterCfg', { references }, [
  titan.row(giant.opens),
  ...[patronA, patronB].map(({ row }) => row(patrons.opens)),
  ...beasts.map(({ row }) => row(nian.opens)),
])

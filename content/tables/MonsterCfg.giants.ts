import { giant, nian, patrons } from '../events'
import { patronA, patronB, titan } from '../giants'
import { beasts } from '../nian'
import { rows } from '../rows'
import { points } from './MonsterCfg'

// As they are at first; they grow with those who come.
export default rows('MonsterCfg', { points }, [
  titan.row(giant.opens),
  ...[patronA, patronB].map(({ row }) => row(patrons.opens)),
  ...beasts.map(({ row }) => row(nian.opens)),
])

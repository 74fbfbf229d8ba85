// The world boss (世界首领), the patrons' bosses (财神首领) and the beasts of the new year (年兽), at their initial strength.
// They grow with the players who come.
import { patronA, patronB, worldGiant } from '../bosses/giants'
import { beasts } from '../events/nian'
import { rows } from '../rows'
import { nian, patrons, worldBoss } from '../world/events'
import { references } from './MonsterCfg'

export default rows('MonsterCfg', { references }, [
  worldGiant.row(worldBoss.opens),
  ...[patronA, patronB].map(({ row }) => row(patrons.opens)),
  ...beasts.map(({ row }) => row(nian.opens)),
])

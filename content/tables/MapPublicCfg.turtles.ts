// The conditions for entering the valley of the golden turtles (金龟秘谷).
import { contest } from '../pvp/turtles'
import { rows } from '../rows'
import { fromLevel, whileOpen } from './MapPublicCfg'

export default rows('MapPublicCfg', { references: { id: 'MapCfg' } }, [
  whileOpen(contest.id, fromLevel(contest.map, contest.opens)),
])

// How players revive in the valley of the golden turtles (金龟秘谷).
import { contest } from '../pvp/turtles'
import { rows } from '../rows'
import { atEntrance } from './ReliveCfg'

export default rows('ReliveCfg', { references: { id: 'MapCfg' } }, [{ id: contest.map, ...atEntrance }])

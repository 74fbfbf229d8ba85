import { contest } from '../pvp/turtles'
import { rows } from '../rows'

export default rows('ReliveCfg', { references: { id: 'MapCfg' } }, [
  { id: contest.map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 },
])

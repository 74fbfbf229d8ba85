import { rows } from '../rows'
import { contest } from '../turtles'

export default rows('ReliveCfg', { points: { id: 'MapCfg' } }, [
  { id: contest.map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 },
])

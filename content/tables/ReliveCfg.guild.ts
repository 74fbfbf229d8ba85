import { rows } from '../rows'
import { den } from '../social/guildHunts'

export default rows('ReliveCfg', { references: { id: 'MapCfg' } }, [
  { id: den.map, rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 },
])

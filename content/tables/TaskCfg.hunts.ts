import { dailyHunts } from '../guide'
import { rows } from '../rows'

export default rows('TaskCfg', dailyHunts)

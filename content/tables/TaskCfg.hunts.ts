import { dailyHunts } from '../activities/guide'
import { rows } from '../rows'

export default rows('TaskCfg', dailyHunts)

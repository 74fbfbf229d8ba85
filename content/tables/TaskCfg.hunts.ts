// The daily tasks about hunting bosses (每日首领).
import { dailyHunts } from '../activities/guide'
import { rows } from '../rows'

export default rows('TaskCfg', dailyHunts)

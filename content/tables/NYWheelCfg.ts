import { rows } from '../rows'
import { newYear } from '../wheels'

export default rows('NYWheelCfg', { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } }, newYear.rows)

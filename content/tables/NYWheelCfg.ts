import { newYear } from '../events/wheels'
import { rows } from '../rows'

export default rows('NYWheelCfg', { points: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } }, newYear.rows)

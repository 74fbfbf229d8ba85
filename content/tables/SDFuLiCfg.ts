import { sealed } from '../events/double'
import { rows } from '../rows'

export default rows('SDFuLiCfg', { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } }, sealed)

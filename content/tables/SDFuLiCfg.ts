// The contents of the double festival's sealed boxes (双旦福利), in their order.
import { sealed } from '../events/double'
import { rows } from '../rows'

export default rows('SDFuLiCfg', { references: { item: { to: 'ItemCfg', ids: ([id]) => [id] } } }, sealed)

// The parameters of the constellations (星宿).
import { EXCHANGE, GUARD } from '../cultivation/constellations'
import { params } from '../rows'
import constellations from '../tracks/constellations'

export default params('XingXiuConstCfg', {
  /** How often a day a player can exchange material for energy; then the material with its count, and the energy. */
  duihuanCount: EXCHANGE.times,
  exp: `${constellations.material.id},${EXCHANGE.pieces};${EXCHANGE.energy}`,
  /** The item that protects a piece while it is recast. */
  baohuItemId: GUARD,
})
